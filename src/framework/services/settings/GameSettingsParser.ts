import type { EnumTools } from '#core/records/enumTools';
import { map } from '#core/records/fields';
import { BoosterTriggerTypeTools } from '../../api/boosters/BoosterTriggerType';
import type { GameSettingsByNameResponse } from '../../api/gameSettings/GameSettingsApi';
import { DynamicAssetTypeTools } from '../../enums/DynamicAssetType';
import { readSetting } from './GameSettings';

/** Reads one dictionary from the server's answer. Unlike `IGameSettings`, it fails on a malformed one. */
export class GameSettingsParser {
  async dynamicAssetsIds(settings: GameSettingsByNameResponse) {
    return parseDictionary(settings, 'dynamic_assets_ids', DynamicAssetTypeTools);
  }

  async parseDictionaryAsync(settings: GameSettingsByNameResponse) {
    return parseDictionary(settings, 'booster_trigger_cooldown', BoosterTriggerTypeTools);
  }
}

function parseDictionary<Key extends number>(settings: GameSettingsByNameResponse, name: string, keys: EnumTools<Key>) {
  const sent = settings.get(name);
  if (typeof sent === 'string') settings.set(name, sent.replaceAll("'", '"'));
  return readSetting(map.of(keys, Number).schema, sent ?? {}) as Map<Key, number>;
}
