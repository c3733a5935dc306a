import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { JackpotDigitBufferConfig } from '../../framework/components/jackpots/elements/elementConfig';
import { JackpotElementsComponent } from '../../framework/components/jackpots/elements/elementUpdaters';
import {
  JackpotDataSource,
  JackpotPanelCommonModule,
  JackpotUpdateBehavior,
} from '../../framework/components/jackpots/elements/JackpotPanelCommonModule';
import { JackpotPanelModule } from '../../framework/components/jackpots/JackpotPanelModule';
import { JackpotItemStructureType, NamedJackpot } from '../../framework/components/jackpots/NamedJackpot';
import { JackpotWinComponent } from '../../framework/components/jackpots/panelComponents';
import {
  PuzzleProgressModule,
  PuzzleProgressPanelComponent,
} from '../../framework/components/puzzle/PuzzleProgressPanelComponent';
import type { Machine } from '../../framework/core/game/Machine';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';
import { slot919Jackpots } from './Slot919.scene';

export class Slot919Module extends StandardSlotModule {
  protected override registerJackpots(builder: ContainerBuilder) {
    this.section(builder, JackpotDigitBufferConfig);
    builder.registerModule(new JackpotPanelModule(slot919Jackpots));
    for (const type of [NamedJackpot.Mini, NamedJackpot.Minor, NamedJackpot.Major, NamedJackpot.Mega])
      builder.registerModule(
        new JackpotPanelCommonModule(
          type,
          JackpotItemStructureType.Counting,
          JackpotDataSource.FeatureMessage,
          JackpotUpdateBehavior.FakeCounting,
        ),
      );
  }
  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new PuzzleProgressModule());
  }
}

export class Slot919Bootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits().addComponents(PuzzleProgressPanelComponent, JackpotWinComponent, JackpotElementsComponent);
  }
}

/** A demo machine with a puzzle of limited time, and with pots that count digit by digit. */
export const machine: Machine = { module: Slot919Module, bootstrapper: Slot919Bootstrapper };
