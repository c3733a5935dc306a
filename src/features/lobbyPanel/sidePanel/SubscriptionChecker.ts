import { IGamePassService } from '#app/services/gamePass/IGamePassService';
import { IStageHolder } from '#app/stages/IStageHolder';
import { getCurrentViewContext } from '#app/stages/topStage';
import { IScreenFactory } from '#app/ui/popups/system/ScreenFactory';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { GamePassGameType, GamePassGameTypeTools } from '#framework/enums/GamePassGameType';
import type { ISubscriptionChecker } from '../../common/lobbyPanel/sidePanelGuests';

const games = [GamePassGameType.Quest, GamePassGameType.Pet].map((type) => GamePassGameTypeTools.toText(type));

/** Knows whether a pass of the player renews itself. Only the store in which it was bought can end that. */
export class SubscriptionChecker implements ISubscriptionChecker {
  private readonly gamePasses = inject(IGamePassService);
  private readonly screens = inject(IScreenFactory);
  private readonly stages = inject(IStageHolder);

  async hasSubscriptionForCancellationAsync() {
    const passes = await whenAll(games.map((game) => this.gamePasses.getUserStateAsync(game)));
    return passes.some((pass) => pass?.subscriptionData.isSubscribed);
  }

  async showSettingsPopupAsync(token: CancellationToken) {
    using popup = await this.screens
      .getGenericPopup(token)
      .withTitle('Subscription')
      .withText(['Your pass renews itself.', 'You can cancel it in the settings', 'of the store where you bought it.'])
      .withButtons(['OK']);
    await getCurrentViewContext(this.stages)?.showModalPopupV3Async(popup, token);
  }
}
