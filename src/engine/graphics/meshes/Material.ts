import { DisposableExtension } from '../../resources/DisposableExtension';
import { DisposableResource } from '../../resources/DisposableResource';
import type { MaterialParameters } from '../programs/programData';
import type { BlendState, SamplerState } from '../states/states';
import type { Texture } from '../textures/Texture';

/** What a 3-D mesh is drawn with. It holds a reference on each of its textures. */
export class Material extends DisposableResource {
  readonly parameters: MaterialParameters;

  constructor(
    readonly diffuseTexture: Texture | undefined,
    readonly normalTexture: Texture | undefined,
    readonly specularColorTexture: Texture | undefined,
    readonly reflectionTexture: Texture | undefined,
    readonly blendState: BlendState | undefined,
    readonly samplerState: SamplerState | undefined,
    parameters: MaterialParameters,
  ) {
    super();
    this.parameters = parameters.clone();
    for (const texture of this.textures) DisposableExtension.addReference(texture);
  }

  protected override onDisposing(disposing: boolean) {
    for (const texture of this.textures) DisposableExtension.release(texture);
    super.onDisposing(disposing);
  }

  private get textures() {
    return [this.diffuseTexture, this.normalTexture, this.specularColorTexture, this.reflectionTexture];
  }
}
