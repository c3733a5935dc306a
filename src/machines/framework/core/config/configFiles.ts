import { FormatException } from '#core/errors';
import { list, record } from '#core/records/fields';
import { mapper } from '#core/records/mapper';
import { AnticipationConfig, type IGameConfig, SpinConfig, StaticConfig } from './GameConfig';

/** "game_config.json": the files of the reel engines, in their order. */
export class GameConfigFile {
  references = list(String, []);
}

const strips = () => list(list.of(Number));
const usual = new SpinConfig();

class StaticSection {
  anticipationEnabled = true;
  autoSpinModeEnable = true;
  autoSpinCounters = list(Number, []);
  reels = strips();
}
class SpinDuration {
  accelerationDuration = usual.accelerationDuration;
  spinStartDelay = usual.spinStartDelay;
  spinStopDelay = usual.spinStopDelay;
  continueDuration = usual.continueDuration;
  bounceDuration = usual.bounceDuration;
}
class Wins {
  generalWinBlink = usual.generalWinBlink;
  linesBlink = usual.blinkIterations;
  blinkTime = usual.blinkDuration;
}
class SpinSection {
  useAnticipation = true;
  spinStop = true;
  spinSpeed = usual.spinSpeed;
  directions = list(Number);
  spinDuration = record(SpinDuration, new SpinDuration());
  wins = record(Wins, new Wins());
  reels = strips();
}
class AnticipationSection {
  continuousSounds = false;
  anticipationMinIconsForWin = list(Number, []);
  anticipationReels = list(list.of(Number), []);
  anticipationIcons = list(Number, []);
  additionalAnticipationIcons = list(list.of(Number), []);
  spinSpeed = 130;
  bounceDuration = 800;
  lastParticipatingBounceDuration = 800;
  continueDurationNotAnticipating = 1600;
}
class SubConfigFile {
  staticConfig = record(StaticSection, new StaticSection());
  regularSpin = record(SpinSection, new SpinSection());
  freeSpin = record(SpinSection);
  anticipationParameters = record(AnticipationSection, new AnticipationSection());
}

/** Reads a "sub_config_N.json". It throws a `FormatException` for one on which the reels could not turn. */
export function readGameConfig(data: unknown): IGameConfig {
  const { staticConfig, regularSpin, freeSpin, anticipationParameters } = mapper.read(SubConfigFile, data);
  const { reels = regularSpin.reels ?? [], ...settings } = staticConfig;
  const { anticipationMinIconsForWin: minIconsForWin, ...anticipation } = anticipationParameters;
  const freeSpinConfig = spinConfigOf(freeSpin ?? regularSpin, reels);
  return {
    staticConfig: Object.assign(new StaticConfig(), mapper.__getField(data, 'staticConfig'), settings, {
      spinedReels: reels,
    }),
    regularSpinConfig: spinConfigOf(regularSpin, reels),
    freeSpinConfig,
    reSpinConfig: freeSpinConfig,
    anticipationConfig: Object.assign(new AnticipationConfig(), anticipation, { minIconsForWin }),
  };
}

function spinConfigOf({ spinDuration, wins, reels, directions, ...settings }: SpinSection, otherReels: number[][]) {
  const spinedReels = reels ?? otherReels;
  if (!spinedReels.length || spinedReels.some((strip) => !strip.length)) {
    throw new FormatException('a reel has no strip');
  }
  if (settings.spinSpeed <= 0) throw new FormatException('the reels have no speed');
  return Object.assign(new SpinConfig(), settings, spinDuration, {
    spinedReels,
    directions: spinedReels.map((_, reel) => directions?.[reel] || 1),
    blinkDuration: wins.blinkTime,
    blinkIterations: wins.linesBlink,
    generalWinBlink: wins.generalWinBlink,
  });
}
