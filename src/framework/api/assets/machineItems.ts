import { int, list, map, record, string } from '#core/records/fields';
import { MachineFeatureType, MachineFeatureTypeTools } from '../../enums/MachineFeatureType';

export class MachineItemDto {
  id = int();
  assetId = int();
  machineId = int();
  machineReady = false;
}

export class MachineFeatureSettingDto {
  assetId = int();
  type = string();
}

export class MachineFeatureMachineDto extends MachineItemDto {
  machineFeatureSetting = record(MachineFeatureSettingDto);
}

export class MachineFeatureInfo {
  readonly assetId: number;
  readonly type: MachineFeatureType;
  readonly betValue: number;

  constructor({ setting, betValue = 0 }: { readonly setting?: MachineFeatureSettingDto; readonly betValue?: number }) {
    this.assetId = setting?.assetId ?? 0;
    this.type = MachineFeatureTypeTools.fromText(setting?.type, MachineFeatureType.Unknown);
    this.betValue = betValue;
  }
}

export class FastSpinConfiguration {
  spinSpeedMultiplier = 0;
  idleAnimationInterval = 0;
  winBoxDisplayDuration = 0;
}

export class SlotFastSpinConfiguration extends FastSpinConfiguration {
  slotId = 0;
}

export class SupportedBonusGames {
  slotBonuses = map(String, list.of(String));
}
