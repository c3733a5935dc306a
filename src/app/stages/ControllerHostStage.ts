import { inject } from '#core/di/inject';
import { IControllerFactory } from '../ui/controllers/IControllerFactory';
import type { UiController } from '../ui/controllers/UiController';
import type { StageParams } from './params/StageParams';
import type { StageResultBase } from './params/StageResultBase';
import { SubStageBase } from './SubStageBase';

/** A sub-stage that runs one controller with its parameters and ends with that controller's result. */
export abstract class ControllerHostStage<P = StageParams, R = StageResultBase> extends SubStageBase<P, R> {
  protected abstract readonly controller: new (parameters: P) => UiController<R>;
  protected readonly controllers = inject(IControllerFactory);

  protected override async onStartAsync() {
    const builder = this.controllers.createEx(this.controller, this.parameters).withContext(this.viewContext);
    this.completeStage(await builder.runAsync(this.cancellationToken));
  }
}
