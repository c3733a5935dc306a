import { Logger } from '#core/logging/Logger';
import { ContentException } from '../content/ContentException';
import { inflateAtMost } from '../content/inflateAtMost';
import { compressedFlag, header, magic } from './format';

const log = new Logger('PackageFile');
/** Far more than any folder needs. */
const largestSectionArea = 32 << 20;

/** A package split into its parts. */
export class PackageFile {
  readonly streamBuffer: Uint8Array;
  /** The section area, inflated. */
  readonly buffer: Uint8Array;
  readonly sectionsCount: number;
  /** Where the embedded data begins in `streamBuffer`. */
  readonly baseDataOffset: number;

  constructor(
    { bytes }: { readonly bytes: Uint8Array },
    readonly name: string,
  ) {
    this.streamBuffer = bytes;
    if (bytes.length < header.size) throw this.damage(`the file has only ${bytes.length} bytes`);
    const view = new DataView(bytes.buffer, bytes.byteOffset, header.size);
    const field = (offset: number) => view.getInt32(offset, true);
    if (field(header.magic) !== magic) throw this.damage('this is no scene package');

    this.sectionsCount = field(header.sectionsCount);
    this.baseDataOffset = header.size + field(header.sectionsSize);
    if (this.sectionsCount < 0) throw this.damage('the number of sections is negative');
    if (this.baseDataOffset < header.size || this.baseDataOffset > bytes.length) {
      throw this.damage('the sections do not fit into the file');
    }

    const stored = bytes.subarray(header.size, this.baseDataOffset);
    const isCompressed = field(header.flags) & compressedFlag;
    log.trace(isCompressed ? 'ZLIB' : 'NO COMPRESSION');
    this.buffer = isCompressed ? this.inflate(stored) : stored;
  }

  private inflate(stored: Uint8Array): Uint8Array {
    return inflateAtMost(stored, largestSectionArea, (what) => this.damage(`the sections ${what}`));
  }

  private damage(what: string) {
    return new ContentException(`${this.name}, header: ${what}`);
  }
}
