import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import type { JackpotItemStructureType, NamedJackpot } from '../../components/jackpots/NamedJackpot';
import { SocialJackpotPanelModule } from '../../components/socialJackpot/socialJackpotModules';
import { ISocialJackpotBonusProvider } from '../support/ISocialJackpotBonusProvider';
import { SocialJackpotMaasServiceBonusProvider } from './socialJackpotProviders';

/** Gives a server-configured machine its social jackpot. The four values are those of the jackpot's panel. */
export class MaasSocialJackpotModule extends Module {
  constructor(
    readonly jackpotType: NamedJackpot,
    /** The name under which the machine's social-jackpot service is registered. */
    readonly socialJackpotDependencyConstant: string,
    readonly itemStructureType: JackpotItemStructureType,
    readonly socialJackpotInstanceIds: string | number,
  ) {
    super();
  }

  load(builder: ContainerBuilder) {
    builder
      .registerType(SocialJackpotMaasServiceBonusProvider)
      .as(ISocialJackpotBonusProvider)
      .instancePerLifetimeScope();
    builder.registerModule(
      new SocialJackpotPanelModule(
        this.jackpotType,
        this.socialJackpotDependencyConstant,
        this.itemStructureType,
        this.socialJackpotInstanceIds,
      ),
    );
  }
}
