import { Description } from '../Description';
import { TextureAddressMode, TextureFilter } from '../enums';

const { Wrap, Clamp, Mirror } = TextureAddressMode;

export class SamplerDescription extends Description {
  static readonly LINEAR_WRAP = SamplerDescription.linear(Wrap, Wrap);
  static readonly LINEAR_WRAP_CLAMP = SamplerDescription.linear(Wrap, Clamp);
  static readonly LINEAR_WRAP_MIRROR = SamplerDescription.linear(Wrap, Mirror);
  static readonly LINEAR_CLAMP_WRAP = SamplerDescription.linear(Clamp, Wrap);
  static readonly LINEAR_CLAMP = SamplerDescription.linear(Clamp, Clamp);
  static readonly LINEAR_CLAMP_MIRROR = SamplerDescription.linear(Clamp, Mirror);
  static readonly LINEAR_MIRROR_WRAP = SamplerDescription.linear(Mirror, Wrap);
  static readonly LINEAR_MIRROR_CLAMP = SamplerDescription.linear(Mirror, Clamp);
  static readonly LINEAR_MIRROR = SamplerDescription.linear(Mirror, Mirror);
  static readonly NEAREST_CLAMP = new SamplerDescription({
    minFilter: TextureFilter.NearestMipNearest,
    magFilter: TextureFilter.NearestMipNearest,
  });
  private static readonly linearByAddressModes = [
    [this.LINEAR_WRAP, this.LINEAR_WRAP_CLAMP, this.LINEAR_WRAP_MIRROR],
    [this.LINEAR_CLAMP_WRAP, this.LINEAR_CLAMP, this.LINEAR_CLAMP_MIRROR],
    [this.LINEAR_MIRROR_WRAP, this.LINEAR_MIRROR_CLAMP, this.LINEAR_MIRROR],
  ] as const;

  minFilter = TextureFilter.LinearMipLinear;
  magFilter = TextureFilter.LinearMipLinear;
  addressModeU = TextureAddressMode.Clamp;
  addressModeV = TextureAddressMode.Clamp;
  mipLodBias = 0;

  constructor(fields?: Partial<SamplerDescription>) {
    super();
    this.assign(fields);
  }

  static getDescriptionLinear(u: TextureAddressMode, v: TextureAddressMode): SamplerDescription {
    return SamplerDescription.linearByAddressModes[u][v];
  }

  private static linear(addressModeU: TextureAddressMode, addressModeV: TextureAddressMode): SamplerDescription {
    return new SamplerDescription({ addressModeU, addressModeV });
  }
}
