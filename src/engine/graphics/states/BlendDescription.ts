import { Description } from '../Description';
import { BlendFactor, BlendFunction, ColorWriteMask } from '../enums';

const { One, SourceAlpha, InverseSourceAlpha } = BlendFactor;

export class BlendDescription extends Description {
  static readonly DISABLED = new BlendDescription();
  static readonly DISABLED_WRITE_MASK_NONE = new BlendDescription({ colorWriteMask: ColorWriteMask.None });
  static readonly ALPHA_BLEND = BlendDescription.adding(One, One, InverseSourceAlpha);
  static readonly NON_PREMULT_ALPHA_BLEND = BlendDescription.adding(SourceAlpha, One, InverseSourceAlpha);
  static readonly ADDITIVE_BLEND = BlendDescription.adding(One, One, One);
  static readonly NON_PREMULT_ADDITIVE_BLEND = BlendDescription.adding(SourceAlpha, SourceAlpha, One);

  enable = false;
  blendFunction = BlendFunction.Add;
  blendAlphaFunction = BlendFunction.Add;
  sourceBlendFactor = BlendFactor.One;
  sourceAlphaBlendFactor = BlendFactor.One;
  destinationBlendFactor = BlendFactor.Zero;
  destinationAlphaBlendFactor = BlendFactor.Zero;
  colorWriteMask = ColorWriteMask.All;

  constructor(fields?: Partial<BlendDescription>) {
    super();
    this.assign(fields);
  }

  private static adding(source: BlendFactor, sourceAlpha: BlendFactor, destination: BlendFactor): BlendDescription {
    return new BlendDescription({
      enable: true,
      sourceBlendFactor: source,
      sourceAlphaBlendFactor: sourceAlpha,
      destinationBlendFactor: destination,
      destinationAlphaBlendFactor: destination,
    });
  }
}
