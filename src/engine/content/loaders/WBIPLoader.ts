import { BytesLoader } from './HttpLoader';

const fourCC = 0x61335653;

/** Downloads a scene package and makes sure that it is one, and that all of it has arrived. */
export class WBIPLoader extends BytesLoader {
  static readonly fileName = 'package.wbip';

  protected override onDownloaded(buffer: ArrayBuffer) {
    const fault = checkHeader(new DataView(buffer));
    if (fault) this.performFail(fault, false);
    else super.onDownloaded(buffer);
  }
}

function checkHeader(file: DataView): string | undefined {
  const length = file.byteLength;
  if (length < 8) return `content length ${length} is too small (less than 8 bytes)`;
  if (file.getInt32(0, true) !== fourCC) return 'fourCC check failed';
  const stated = file.getInt32(4, true);
  return stated === length ? undefined : `length check failed: it should be ${stated} bytes, but is ${length} bytes`;
}
