import type { MemoryStream } from '../../../content/streams';
import type { Image } from '../Image';
import { DdsImage } from './DdsImage';
import { ImageConversionTable } from './ImageConversionTable';
import { KtxImage } from './KtxImage';
import { readInt } from './levels';
import { PvrImage, ZPvrImage } from './PvrImage';

/** The keys are the first four bytes: "DDS ", "PVR" and 3, "ZPVR", 0xAB and "KTX". */
const decoders: Readonly<Partial<Record<number, (stream: MemoryStream) => Image>>> = {
  0x20534444: (stream) => new DdsImage(stream),
  0x03525650: (stream) => new PvrImage(stream, ImageConversionTable.ALPHA_LAST),
  0x5256505a: (stream) => new ZPvrImage(stream, ImageConversionTable.ALPHA_LAST),
  0x58544bab: (stream) => new KtxImage(stream),
};

const decoderOf = ({ bytes }: MemoryStream) => (bytes.length < 4 ? undefined : decoders[readInt(bytes, 0)]);

export const isContainer = (stream: MemoryStream) => decoderOf(stream) !== undefined;

/** Returns nothing for a file of another kind, whatever its name says. */
export function decodeContainer(stream: MemoryStream): Image | undefined {
  stream.rewind();
  return decoderOf(stream)?.(stream);
}
