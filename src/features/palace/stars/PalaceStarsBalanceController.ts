import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { SkuId } from '#framework/enums/SkuId';
import { IRewardPlaces } from '../../common/rewards/collecting/RewardPlaces';
import { IPalaceStarsBalanceDataService } from '../data/PalaceStarsBalanceDataService';
import { palacePart } from '../screen/PalaceScreenPart';
import { palaceStarsBalanceBar } from './PalaceStarsBalance.scene';

export class PalaceStarsBalanceBarUiControl extends ui(SceneUiControlBase, palaceStarsBalanceBar) {}

/** The player's stars. */
export class PalaceStarsBalanceController extends palacePart({ view: PalaceStarsBalanceBarUiControl }) {
  private readonly stars = inject(IPalaceStarsBalanceDataService);
  private readonly places = inject(IRewardPlaces);

  protected override async onInitializeAsync() {
    this.owns(this.places.keep(this.view.rootNode, SkuId.PalaceGoldies));
    this.owns(this.stars.changed.add((state) => state && this.showBalance(state.balance), this));
    await this.updateBalanceAsync();
  }
  async updateBalanceAsync() {
    this.showBalance((await this.stars.getStarsBalanceAsync(this.disposeToken)).balance);
  }
  tryEnableStarsPpButton() {}

  private showBalance(balance: number) {
    this.view.nodes.starsText.text = String(balance);
  }
}
