import { popup } from '#app/ui/popups/Popup';
import { inject } from '#core/di/inject';
import { whenAll } from '#core/tasks/tasks';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { showPlace } from '../../common/leaderboard/Leaderboard';
import { IVurevidDynamicResourceProvider } from '../data/VurevidDynamicAssets';
import type { LegionRaceStanding, Vurevid2FinalRaceResultsState } from '../data/vurevidModels';
import { VurevidExceptionHandler } from '../data/vurevidReporting';
import { VurevidAssetsItemGroup, VurevidAssetsItemType } from '../data/vurevidTypes';
import { VurevidUiConverter } from '../data/VurevidUiConverter';
import {
  Vurevid2FinalPopupChestUiControl,
  Vurevid2FinalPopupRivalryUiControl,
  Vurevid2FinalRaceResultsPopupUiControl,
} from './vurevidPopupControls';

/** Shows the three best teams of a race that has ended, and the rank of the player's own. */
export class Vurevid2FinalRaceResultsPopupController extends popup({
  view: Vurevid2FinalRaceResultsPopupUiControl,
  errors: VurevidExceptionHandler,
}) {
  private readonly resources = this.owns(inject(IVurevidDynamicResourceProvider));

  constructor(private readonly results: Vurevid2FinalRaceResultsState) {
    super();
  }

  protected override async onInitializeAsync() {
    const { view, results, disposeToken: token } = this;
    const rivalry = await this.controls.createAndInitializeAsync(
      Vurevid2FinalPopupRivalryUiControl,
      { parent: view.nodes.rivalryHolder, token },
      results.isThresholdPassed ? '' : 'NoThreshold',
    );
    const best = results.standings.slice(0, rivalry.badgeHolders.length);
    await whenAll(best.map((standing, index) => this.showTeamAsync(rivalry, standing, index)));
    view.nodes.rankText.text = `Your team came in ${VurevidUiConverter.intToOrdinal(results.rank)}!`;
    view.okClicked.add(view.dismiss, view);
    view.closeClicked.add(view.dismiss, view);
  }

  private async showTeamAsync(
    { nodes, badgeHolders, chestHolders }: Vurevid2FinalPopupRivalryUiControl,
    { name, score, badge, position, isCurrentLegion }: LegionRaceStanding,
    index: number,
  ) {
    nodes.names[index]!.text = name;
    nodes.scores[index]!.text = TypeExtensions.toCommaSeparatedString(score);
    nodes.places[index]!.postStateMachineEvent(isCurrentLegion ? 'Own' : 'Rival');
    showPlace({ placeText: nodes.placeText[index]!, positionMachine: nodes.positionMachine[index]! }, position);
    const { BADGES } = VurevidAssetsItemType;
    const { VIEW_BADGES } = VurevidAssetsItemGroup;
    await this.resources.setAssetImageItemAsync(BADGES, VIEW_BADGES, badge, badgeHolders[index]!, this.disposeToken);
    if (this.results.isThresholdPassed) {
      await this.controls.createAndInitializeAsync(Vurevid2FinalPopupChestUiControl, {
        parent: chestHolders[index]!,
        token: this.disposeToken,
      });
    }
  }
}
