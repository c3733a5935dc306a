import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { FeatureBetJackpotPanelComponent } from '../../framework/components/jackpots/FeatureBetJackpotPanelComponent';
import { JackpotPanelModule } from '../../framework/components/jackpots/JackpotPanelModule';
import { FiveTierJackpotPanelConfig, IJackpotPanelConfig } from '../../framework/components/jackpots/jackpotRecords';
import { JackpotWinComponent } from '../../framework/components/jackpots/panelComponents';
import { registerRandomFeatures } from '../../framework/components/randomFeatures/RandomFeatureComponent';
import { registerSubstituteIcons } from '../../framework/components/substitutes/SubstituteWildComponent';
import type { Machine } from '../../framework/core/game/Machine';
import { LateWinMessageComponent, WinMessageComponent } from '../../framework/wins/spins/WinMessageComponent';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';
import { NamedJackpotPanelComponent } from '../common/countingJackpots';

const { jackpotNodeIDs } = new FiveTierJackpotPanelConfig();

export class Slot918Module extends StandardSlotModule {
  protected override registerJackpots(builder: ContainerBuilder) {
    this.section(builder, FiveTierJackpotPanelConfig, IJackpotPanelConfig);
    builder.registerModule(
      new JackpotPanelModule(
        jackpotNodeIDs.map((id) => id.replace('jp_', '')),
        [0, 1, 2, 3, 4],
      ),
    );
  }
  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    registerRandomFeatures(builder, 11);
    builder.registerType(LateWinMessageComponent).as(WinMessageComponent);
    registerSubstituteIcons(builder, { 14: 2 });
  }
}

export class Slot918Bootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits()
      .addComponent(JackpotWinComponent)
      .addComponent(NamedJackpotPanelComponent, [jackpotNodeIDs.length, jackpotNodeIDs])
      .addComponent(FeatureBetJackpotPanelComponent);
  }
}

/** A demo machine of pots that count, chips that fall and icons that change. */
export const machine: Machine = { module: Slot918Module, bootstrapper: Slot918Bootstrapper };
