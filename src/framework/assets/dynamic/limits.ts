export class ChunkSizeProvider {
  /** The most keys that the asset server takes in one request. */
  readonly chunkSize = 100;
}

export class MaxParallelTaskCountProvider {
  /** How many files of one pack are fetched at once; browsers open no more connections to one host. */
  readonly maxParallelTaskCount = 6;
}

export const chunksOf = <T>(all: readonly T[], size: number): T[][] =>
  Array.from({ length: Math.ceil(all.length / size) }, (_, index) => all.slice(index * size, (index + 1) * size));
