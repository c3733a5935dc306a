import { AbstractModel } from './AbstractModel';
import { ModelsRegistrator } from './ModelsRegistrator';

/** How loud the sounds below a node are. */
export class SoundModel extends AbstractModel {
  static readonly INT_TYPE = ModelsRegistrator.defaultModelsRegistrator.soundModelTypeInt;
  /** The parent of roots. Nobody changes it. */
  static readonly IDENTITY = new SoundModel();

  volume = 1;
  worldVolume = 1;

  get intType() {
    return SoundModel.INT_TYPE;
  }

  calculateWorldParams(parent: SoundModel) {
    this.worldVolume = this.volume * parent.worldVolume;
  }
}
