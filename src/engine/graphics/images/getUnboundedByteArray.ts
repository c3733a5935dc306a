import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { MemoryStream } from '../../content/streams';

/** All that is left of a stream whose length is not known; nothing when cancelled. */
export function getUnboundedByteArray(stream: Pick<MemoryStream, 'read'>, token?: CancellationToken, chunkSize = 4096) {
  const chunks: Uint8Array[] = [];
  while (!token?.isCancellationRequested) {
    const chunk = new Uint8Array(chunkSize);
    const count = stream.read(chunk, 0, chunkSize);
    if (count <= 0) return join(chunks);
    chunks.push(chunk.subarray(0, count));
  }
  return undefined;
}

function join(chunks: readonly Uint8Array[]) {
  const bytes = new Uint8Array(chunks.reduce((total, chunk) => total + chunk.length, 0));
  let next = 0;
  for (const chunk of chunks) {
    bytes.set(chunk, next);
    next += chunk.length;
  }
  return bytes;
}
