import type { IconNamePattern } from '../../reels/icons/IconNamePattern';
import type { IIconModel } from '../../reels/icons/IIconModel';
import { SymbolIconModel } from '../../reels/icons/SymbolIconModel';
import { CachedIconModelComponent } from '../../wins/icons/CachedIconModelComponent';

/** The icons that all reel engines of a machine share. */
export class Slot178IconModel extends SymbolIconModel {}

/** All engines share one icon model, which has the super symbols of the first. */
export class MultiEngineIconModelComponent extends CachedIconModelComponent {
  protected readonly modelType: typeof SymbolIconModel = Slot178IconModel;

  protected override iconModel(nameConvention: IconNamePattern): IIconModel {
    const { superSymbols, resourceConvention } = this.machineEnvironment.multiSlotParams.params[0]!;
    const names = [resourceConvention.animationName];
    return new this.modelType(this.icons, this.sceneProvider.soundScene, nameConvention, superSymbols, names);
  }
}
