import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';

const { jackpotNodeIDs } = new kit.FiveTierJackpotPanelConfig();

export class Slot918Module extends kit.StandardSlotModule {
  protected override registerJackpots(builder: ContainerBuilder) {
    this.section(builder, kit.FiveTierJackpotPanelConfig, kit.IJackpotPanelConfig);
    builder.registerModule(
      new kit.JackpotPanelModule(
        jackpotNodeIDs.map((id) => id.replace('jp_', '')),
        [0, 1, 2, 3, 4],
      ),
    );
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    kit.registerRandomFeatures(builder, 11);
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
    kit.registerSubstituteIcons(builder, { 14: 2 });
  }
}

export class Slot918Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits()
      .addComponent(kit.JackpotWinComponent)
      .addComponent(kit.NamedJackpotPanelComponent, [jackpotNodeIDs.length, jackpotNodeIDs])
      .addComponent(kit.FeatureBetJackpotPanelComponent);
  }
}

/** A demo machine of pots that count, chips that fall and icons that change. */
export const machine: kit.Machine = { module: Slot918Module, bootstrapper: Slot918Bootstrapper };
