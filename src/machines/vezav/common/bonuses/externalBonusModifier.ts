import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { ExternalBonusGameType } from '#framework/enums/ExternalBonusGameType';
import type { SpinResponse } from '../../../framework/core/answers/SpinResponse';
import { ISpinMappingModifier } from '../../../framework/net/conversion/modifiers';
import { SpinResponseFeatureExtensions } from '../../../framework/net/features/SpinResponseFeatureExtensions';
import { ResponseModifiersModule } from '../../../framework/wins/answers/ResponseModifiersModule';

export interface ISlotBonusGameTypeProvider {
  getBonusGameType(bonusRoom: number): ExternalBonusGameType;
}
export const ISlotBonusGameTypeProvider = service<ISlotBonusGameTypeProvider>('ISlotBonusGameTypeProvider');

/** Names the external bonus game in each answer that opens a bonus. */
export class ExternalBonusResponseModifier implements ISpinMappingModifier {
  private readonly slotBonusGameTypeProvider = inject(ISlotBonusGameTypeProvider);

  modify(response: SpinResponse) {
    const typeOf = (room: number) => this.slotBonusGameTypeProvider.getBonusGameType(room);
    if (response.isBonus) SpinResponseFeatureExtensions.addExternalBonusGame(response, typeOf);
  }
}

export class FixedBonusGameTypeProvider implements ISlotBonusGameTypeProvider {
  constructor(private readonly bonusType = ExternalBonusGameType.Undefined) {}

  getBonusGameType() {
    return this.bonusType;
  }
}

/** Serves a machine whose bonus is always the same game. */
export class ExternalBonusGameModule extends Module {
  constructor(public bonusGameType = ExternalBonusGameType.Undefined) {
    super();
  }

  load(builder: ContainerBuilder) {
    builder.registerModule(new ResponseModifiersModule());
    builder.registerType(ExternalBonusResponseModifier).as(ISpinMappingModifier);
    builder.registerType(FixedBonusGameTypeProvider, this.bonusGameType).as(ISlotBonusGameTypeProvider);
  }
}
