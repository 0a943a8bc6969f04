// Reading table files, beside plain reading of the same bytes.
#include <benchmark/benchmark.h>

#include <numeric>

#include "Script/Data/KFS/KFSReader.h"
#include "Script/Data/KFS/KFSWriter.h"
#include "Script/Data/KFS/TableCompiler.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Data/Tables/Records/Presentation.h"
#include "Script/Data/Tables/Records/Texts.h"
#include "tests/TemporaryFolder.h"

namespace {

// A table of distinct, repeated and equal values by turns.
template<class M> Bytes LargeTable() {
    constexpr int Rows = 50000;
    const auto columns = KFS::ColumnsOf(TypeOf<M>());
    // One row more than the data, because row 0 holds the column names.
    KFS::KFSWriter::Cells cells(Rows + 1);
    for (const auto& column : columns) cells[0].push_back(column.name);
    for (int row = 0; row < Rows; ++row)
        for (size_t i = 0; i < columns.size(); ++i) {
            const ValueType& type = *columns[i].type;
            // Every third column goes through just 40 values, while the others start from the
            // row's own number. In row 85 the first three columns get the seeds 85, 85 and 5.
            const int seed = i % 3 == 2 ? row % 40 : row;
            std::string cell = std::to_string(seed);
            // The seed runs far past the number of names in an enum, so it wraps round to stay a
            // valid index.
            if (type.kind == Kind::Enum) cell = type.rows()[static_cast<size_t>(seed) % type.rows().size()].name;
            if (type.kind == Kind::Text) cell = "A text of some length for row " + cell;
            if (type.kind == Kind::Vec2 || type.kind == Kind::Vec3) cell += ",2";
            cells[static_cast<size_t>(row) + 1].push_back(std::move(cell));
        }
    KFS::KFSWriter writer(false);
    writer.AddTable("Rows", cells, TypeOf<M>());
    return AsBytes(writer.Encode());
}

void Count(benchmark::State& state, size_t bytes) {
    // The size is that of one iteration's bytes; the multiplication makes the total from which the
    // library reports bytes a second.
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(bytes));
}

template<class M> void ReadRecords(benchmark::State& state) {
    const Bytes file = LargeTable<M>();
    // The table is built before the loop. Opening the reader and making the records are both
    // timed, and DoNotOptimize keeps the compiler from dropping a result that nobody uses.
    for (auto _ : state) benchmark::DoNotOptimize(KFS::KFSReader("Rows", file).Deserialize<M>());
    Count(state, file.size());
}
template<class M> void ReadBytes(benchmark::State& state) {
    const Bytes file = LargeTable<M>();
    for (auto _ : state) {
        // The yardstick for ReadRecords: one copy of the same file and one look at each byte. The
        // sum is there so that the bytes really are read; it may wrap, since its value doesn't
        // matter.
        Bytes copy = file;
        benchmark::DoNotOptimize(std::accumulate(
            copy.begin(), copy.end(), 0u, [](unsigned sum, std::byte b) { return sum + static_cast<unsigned>(b); }));
    }
    Count(state, file.size());
}
BENCHMARK(ReadRecords<StaticData::sd_PlayerCard>);
BENCHMARK(ReadBytes<StaticData::sd_PlayerCard>);
BENCHMARK(ReadRecords<AniPositionData>);
BENCHMARK(ReadBytes<AniPositionData>);
BENCHMARK(ReadRecords<LocalizationInfo>);
BENCHMARK(ReadBytes<LocalizationInfo>);

// Every table of the game, from the files to the records.
template<bool Records> void AllTables(benchmark::State& state) {
    const auto content = std::filesystem::path(CONTENT) / "Tables";
    const TemporaryFolder folder;
    const KFS::TableCompiler tables(content);
    if (!tables.Mistakes().empty()) return state.SkipWithError(tables.Mistakes()[0].c_str());
    // The tables are compiled into a temporary folder before the timing, so the loop meets
    // finished files and none of the compiler's work.
    tables.Write(folder.path);
    size_t bytes = 0;
    for (auto _ : state) {
        // Starts again in each iteration, so that after the loop it holds the size of one pass.
        // Count multiplies by the iterations itself.
        bytes = 0;
        for (const auto& [name, types] : tables.TypesOfFiles()) {
            auto file = ReadFile(folder.path / "KFS" / (name + ".kfs"));
            // The size must be taken here, before the reader below takes the contents over.
            bytes += file->size();
            if constexpr (Records) {
                KFS::KFSReader reader(name, std::move(*file),
                                      std::make_shared<KFS::FactoryAot>(KFS::FactoryTypeResolver(types)));
                for (const KFS::KFSTable& table : reader.Tables) benchmark::DoNotOptimize(table.Deserialize());
            } else {
                // Without records the loop ends at the loaded file, so the difference between the
                // two benchmarks is the cost of decoding.
                benchmark::DoNotOptimize(file);
            }
        }
    }
    Count(state, bytes);
}
BENCHMARK(AllTables<true>)->Name("ReadAllTables")->Unit(benchmark::kMillisecond);
BENCHMARK(AllTables<false>)->Name("ReadAllTableBytes")->Unit(benchmark::kMillisecond);

}  // namespace
