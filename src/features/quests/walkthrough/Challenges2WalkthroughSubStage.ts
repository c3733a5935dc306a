import { SubStageBase } from '#app/stages/SubStageBase';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import type { UiController } from '#app/ui/controllers/UiController';
import { inject } from '#core/di/inject';
import { Challenges2WalkthroughMainPageController } from './Challenges2WalkthroughMainPageController';
import { Challenges2WalkthroughSubStageController } from './Challenges2WalkthroughSubStageController';
import {
  type Challenges2WalkthroughParams,
  type Challenges2WalkthroughSubStageParams,
  Challenges2WalkthroughType,
} from './walkthroughRecords';

/** Its result is true when the player went through all pages. */
export class Challenges2WalkthroughSubStage extends SubStageBase<Challenges2WalkthroughSubStageParams, boolean> {
  private readonly controllers = inject(IControllerFactory);

  protected override async onStartAsync() {
    const { type, parameters } = this.parameters;
    const controller: new (parameters: Challenges2WalkthroughParams) => UiController<boolean> =
      type === Challenges2WalkthroughType.FromMachine
        ? Challenges2WalkthroughSubStageController
        : Challenges2WalkthroughMainPageController;
    const builder = this.controllers.createEx(controller, parameters);
    this.completeStage(await builder.withContext(this.viewContext).runAsync(this.cancellationToken));
  }
}
