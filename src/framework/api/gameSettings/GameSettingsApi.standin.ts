import { answers, textsIn } from '#standin/answers';
import { GameSettingsApi } from './GameSettingsApi';

const settings = new Map([
  ['dynamic_assets_ids', '{}'],
  ['booster_trigger_cooldown', '{}'],
  ['min_bet_machine_ids', '[900]'],
  ['challenges2_open_level', '5'],
  ['goddess_wheel_album_skin_number', '12'],
  ['pet_tolv_bubble_chat_cooldown', '1'],
]);

export default answers(GameSettingsApi, {
  getGameSettingsByNameAsync: ({ setting }) =>
    new Map([...settings].filter(([name]) => textsIn(setting).includes(name))),
});
