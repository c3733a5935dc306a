import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { PetValleyModel } from '../data/petModels';
import type { PetClaimedRewardPopupControllerParams } from '../progress/rewards/petRewardModels';
import { PetRewardPopupFlowController } from '../progress/rewards/PetRewardPopupFlowController';
import { PetMainMenuController } from './PetMainMenuController';
import type { PetMainPageUiControl } from './PetMainPageUiControl';

/** Builds those controllers of the page that take what several services know. */
export class PetControllerFactory {
  private readonly controllerFactory = inject(IControllerFactory);

  createMainMenuControllerAsync(
    valley: PetValleyModel | undefined,
    page: PetMainPageUiControl,
    token: CancellationToken,
  ): Promise<PetMainMenuController> {
    const builder = this.controllerFactory.createEx(PetMainMenuController, valley);
    return builder.withCanvas(page.nodes.mainMenuHolder).withContext(page).buildAsync(token);
  }

  createRewardPopupFlowControllerAsync(
    parameters: PetClaimedRewardPopupControllerParams,
    screen: IViewContext,
    token: CancellationToken,
  ): Promise<PetRewardPopupFlowController> {
    return this.controllerFactory
      .createEx(PetRewardPopupFlowController, parameters)
      .withContext(screen)
      .buildAsync(token);
  }
}
