import { SkinApplierBase } from '../common/skins/SkinApplierBase';

/** Puts the bars into the look of power play, which comes before the player's skin. */
export class PowerPlaySkinApplier extends SkinApplierBase {
  apply() {
    this.units.isPowerPlayShown = true;
    this.wear('PowerPlay');
  }
}
