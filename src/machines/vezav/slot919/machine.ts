import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { slot919Jackpots } from './Slot919.scene';

export class Slot919Module extends kit.StandardSlotModule {
  protected override registerJackpots(builder: ContainerBuilder) {
    this.section(builder, kit.JackpotDigitBufferConfig);
    builder.registerModule(new kit.JackpotPanelModule(slot919Jackpots));
    for (const type of [kit.NamedJackpot.Mini, kit.NamedJackpot.Minor, kit.NamedJackpot.Major, kit.NamedJackpot.Mega]) {
      builder.registerModule(
        new kit.JackpotPanelCommonModule(
          type,
          kit.JackpotItemStructureType.Counting,
          kit.JackpotDataSource.FeatureMessage,
          kit.JackpotUpdateBehavior.FakeCounting,
        ),
      );
    }
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.PuzzleProgressModule());
  }
}

export class Slot919Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits().addComponents(
      kit.PuzzleProgressPanelComponent,
      kit.JackpotWinComponent,
      kit.JackpotElementsComponent,
    );
  }
}

/** A demo machine with a puzzle of limited time, and with pots that count digit by digit. */
export const machine: kit.Machine = { module: Slot919Module, bootstrapper: Slot919Bootstrapper };
