import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ISocialJackpotBonusProvider } from '../../net/support/ISocialJackpotBonusProvider';
import type { JackpotItemStructureType, NamedJackpot } from '../jackpots/NamedJackpot';
import { SocialJackpotBonusConvertor, SocialJackpotStartResponseBonusProvider } from './socialJackpotBonus';
import { ISocialJackpotController, SocialJackpotController } from './SocialJackpotController';
import { SocialJackpotAnimationStates, SocialJackpotNodeIds } from './socialJackpotNames';

/** The names of the nodes and states of the panel. */
export class SocialJackpotViewModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(SocialJackpotNodeIds);
    builder.registerType(SocialJackpotAnimationStates);
  }
}

/** Registers the controller under the jackpot's name. The machine's scene spreads `socialJackpotNodes` in. */
export class SocialJackpotPanelModule extends Module {
  constructor(
    protected readonly jackpotType: NamedJackpot,
    protected readonly socialJackpotDependencyConstant: string,
    protected readonly itemStructureType: JackpotItemStructureType,
    protected readonly socialJackpotInstanceIds: string | number,
  ) {
    super();
  }

  load(builder: ContainerBuilder) {
    this.registerJackpotPanelItemLogic(builder);
    this.registerSocialJackpotSpecificLogic(builder);
    this.registerComponents(builder);
  }

  protected registerJackpotPanelItemLogic(builder: ContainerBuilder) {
    builder.registerModule(new SocialJackpotViewModule());
  }

  protected registerSocialJackpotSpecificLogic(builder: ContainerBuilder) {
    builder.registerType(SocialJackpotBonusConvertor);
  }

  protected registerComponents(builder: ContainerBuilder) {
    builder
      .registerType(SocialJackpotController, this.jackpotType, this.itemStructureType, this.socialJackpotInstanceIds)
      .keyed(ISocialJackpotController, this.socialJackpotDependencyConstant);
  }
}

export class SocialJackpotStartResponsePanelModule extends SocialJackpotPanelModule {
  override load(builder: ContainerBuilder) {
    builder.registerType(SocialJackpotStartResponseBonusProvider).as(ISocialJackpotBonusProvider);
    super.load(builder);
  }
}
