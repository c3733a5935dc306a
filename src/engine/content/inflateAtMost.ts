import { Inflate } from 'pako';

/** Inflates a zlib stream. A few damaged bytes can inflate to gigabytes, hence the limit. */
export function inflateAtMost(stored: Uint8Array, limit: number, damage: (what: string) => Error): Uint8Array {
  const inflater = new Inflate();
  const keep = inflater.onData.bind(inflater);
  let size = 0;
  inflater.onData = (chunk) => {
    size += chunk.length;
    if (size > limit) throw damage('inflate without end');
    keep(chunk);
  };
  inflater.push(stored, true);
  if (inflater.err || !inflater.ended) throw damage('cannot be inflated');
  return inflater.result;
}
