import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { JackpotIconConfig } from '../../../framework/components/jackpots/elements/elementConfig';
import {
  JackpotDataSource,
  JackpotPanelCommonModule,
} from '../../../framework/components/jackpots/elements/JackpotPanelCommonModule';
import { JackpotPopupsModule } from '../../../framework/components/jackpots/JackpotPanelModule';
import { JackpotItemStructureType, NamedJackpot } from '../../../framework/components/jackpots/NamedJackpot';
import { JackpotIconsProvider } from '../../../framework/components/reSpins/reSpinsData';

/** The pots mini, minor and major with their popups. The pay table has their prizes, under one icon for each. */
export class PaytableJackpotsModule extends Module {
  constructor(private readonly iconIds: readonly number[]) {
    super();
  }

  load(builder: ContainerBuilder) {
    for (const type of [NamedJackpot.Mini, NamedJackpot.Minor, NamedJackpot.Major]) {
      builder.registerModule(
        new JackpotPanelCommonModule(type, JackpotItemStructureType.Static, JackpotDataSource.PaytableIcons),
      );
    }
    builder.register(JackpotIconConfig, () => ({ jackpotIdToIconId: new Map(this.iconIds.entries()) }));
    builder.registerType(JackpotIconsProvider, [this.iconIds]);
    builder.registerModule(new JackpotPopupsModule());
  }
}
