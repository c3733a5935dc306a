import { int, list, nullable, record, rows } from '#core/records/fields';
import { JackpotMachinesInfoDto } from '#framework/api/lobby/jackpotRecords';
import { get, post, restApi } from '#framework/api/pipeline/restApi';

export class JackpotMiniGameOption {
  option_id = int();
  /** "WIN_JACKPOT", or a prize of its own. */
  type = '';
  /** The prize's multiplier. */
  value = 0;
  label = '';
  /** This amount is in coins. */
  prize = nullable(Number);
}
export class JackpotMiniGameStep {
  options = list(JackpotMiniGameOption, []);
}
class JackpotMiniGameDto {
  version = int();
  steps = list(JackpotMiniGameStep, []);
}
export class CreateMiniGameResponse {
  mini_game_id = '';
  mini_game = record(JackpotMiniGameDto, new JackpotMiniGameDto());
}
export class PlayMiniGameResponse {
  /** The ids of the chosen options. The last one is the outcome. */
  result = list(int, []);
  mini_game_result_type = '';
  win_amount = 0;
}

/** A jackpot token is played once: whoever asks again hears the same. */
export class JackpotMiniGameApi extends restApi('JackpotMiniGame', {
  getJackpotsAsync: get('jackpots', rows.of(JackpotMachinesInfoDto)),
  createMinigame: post('create-minigame', CreateMiniGameResponse, (token: string) => ({ token })),
  playMinigame: post('play-minigame', PlayMiniGameResponse, (mini_game_id: string, version: number) => ({
    mini_game_id,
    version,
  })),
}) {}
export { JackpotMiniGameApi as IJackpotMiniGameApi };
