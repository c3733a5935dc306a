import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import {
  PuzzleProgressModule,
  PuzzleProgressPanelComponent,
} from '../../framework/components/puzzle/PuzzleProgressPanelComponent';
import type { Machine } from '../../framework/core/game/Machine';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';

export class Slot919Module extends StandardSlotModule {
  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new PuzzleProgressModule());
  }
}

export class Slot919Bootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits().addComponent(PuzzleProgressPanelComponent);
  }
}

/** A demo machine with a puzzle of limited time. */
export const machine: Machine = { module: Slot919Module, bootstrapper: Slot919Bootstrapper };
