import { expect, test } from 'vitest';
import { FormatException } from '#core/errors';
import { DynamicAssetType } from '../../enums/DynamicAssetType';
import { GameSettingsParser } from './GameSettingsParser';

const settingsOf = (text: string) => new Map<string, unknown>([['dynamic_assets_ids', text]]);

test('a dictionary takes single quotes and any case, and drops unknown keys', async () => {
  const settings = settingsOf("{'pet': 1, 'Other': 2, 'Maze': 3, 'PET': 4}");
  expect([...(await new GameSettingsParser().dynamicAssetsIds(settings))]).toEqual([
    [DynamicAssetType.Pet, 4],
    [DynamicAssetType.Maze, 3],
  ]);
  expect(settings.get('dynamic_assets_ids')).toBe('{"pet": 1, "Other": 2, "Maze": 3, "PET": 4}');
});

test('a malformed dictionary fails its task', async () => {
  await expect(new GameSettingsParser().dynamicAssetsIds(settingsOf('{pet'))).rejects.toBeInstanceOf(FormatException);
});
