import { Description } from '../Description';
import { ScaleOption, SurfaceFormat } from '../enums';
import { type ISize, Size } from '../math/Size';

/** How a picture is to be decoded. The preferred format is a hint that is neither copied nor compared. */
export class ImageOption extends Description {
  static readonly DEFAULT_IMAGE_OPTION = new ImageOption();

  readonly outSize = new Size();
  prefferedFormat = SurfaceFormat.Unknown;

  constructor(
    public scale = ScaleOption.None,
    outSize: ISize = Size.EMPTY,
  ) {
    super();
    this.outSize.copyFrom(outSize);
  }

  override copyFrom({ scale = this.scale, outSize = this.outSize }: Partial<ImageOption>) {
    return this.assign({ scale, outSize });
  }

  override equals(other: ImageOption) {
    return this.scale === other.scale && this.outSize.equals(other.outSize);
  }
}
