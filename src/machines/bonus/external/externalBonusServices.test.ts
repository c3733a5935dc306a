import { expect, test, vi } from 'vitest';
import { NotSupportedException } from '#core/errors';
import { ExternalBonusGameType } from '#framework/enums/ExternalBonusGameType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { IBonusService } from '#framework/services/bonus/BonusService';
import { IFeaturesErrorsEventStream } from '#framework/services/eventstream/IFeaturesErrorsEventStream';
import { headlessClient } from '#test/headlessClient';
import { SpinResponse } from '../../framework/core/answers/SpinResponse';
import { SpinResultDto } from '../../framework/net/api/gameRecords';
import { SpinResponseFeatureExtensions } from '../../framework/net/features/SpinResponseFeatureExtensions';
import {
  ExternalBonusGameIdMapper,
  ExternalBonusGiftCollector,
  ExternalBonusSpinDtoModifier,
} from './externalBonusServices';

test('a game that is written into a spin result is read back with its room', () => {
  const result = Object.assign(new SpinResultDto(), { bonusChoosenRoom: 5 });
  new ExternalBonusSpinDtoModifier().addExternalBonusGameToSpinDto(result, ExternalBonusGameType.CorbelotMaas_jackpot);
  const response = Object.assign(new SpinResponse(), { features: result.features });
  expect(SpinResponseFeatureExtensions.getExternalBonusGames(response)).toEqual([
    { gameType: 'CorbelotMaas_jackpot', gameUids: ['5'] },
  ]);
});

test('a type without a bonus game id is refused', () => {
  const mapper = new ExternalBonusGameIdMapper();
  expect(mapper.getBonusGameIdByGameType(ExternalBonusGameType.ZeroVuViDado_Mountain2Mfe)).toBe(3132);
  expect(() => mapper.getBonusGameIdByGameType(ExternalBonusGameType.DudezurUrivedeWheelBonus)).toThrow(
    NotSupportedException,
  );
});

test('only a collected gift resets the bonuses, and a failure is reported instead of thrown', async () => {
  const { scope } = await headlessClient();
  const service = scope.resolve(IBonusService);
  const error = new Error('timeout');
  vi.spyOn(service, 'collectNewUserBonusAsync')
    .mockResolvedValueOnce(false)
    .mockRejectedValueOnce(error)
    .mockResolvedValueOnce(true);
  const reset = vi.spyOn(service, 'resetBonusCache');
  const report = vi.spyOn(scope.resolve(IFeaturesErrorsEventStream), 'logFeatureError').mockReturnValue();
  const collector = scope.create(ExternalBonusGiftCollector);
  for (const resets of [0, 0, 1]) {
    await collector.tryCollectBonusesAsync(1);
    expect(reset).toHaveBeenCalledTimes(resets);
  }
  expect(report.mock.calls).toEqual([
    [GameErrorsEventType.ExternalBonusGameGiftErrorHandler, 'Failed to collect external bonus gifttimeout', error],
  ]);
});
