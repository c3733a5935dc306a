import { answers, textsIn } from '#standin/answers';
import { GameSettingsApi } from './GameSettingsApi';

const settings = new Map([
  ['dynamic_assets_ids', '{}'],
  ['booster_trigger_cooldown', '{}'],
  ['min_bet_machine_ids', '[900]'],
  ['challenges2_open_level', '5'],
  ['pet_tolv_bubble_chat_cooldown', '1'],
]);

export default answers(GameSettingsApi, {
  getGameSettingsByNameAsync: ({ setting }, player) => {
    const skin = player.plays('Goddess wheel') ? '12' : '0';
    const all = [...settings, ['goddess_wheel_album_skin_number', skin] as const];
    return new Map(all.filter(([name]) => textsIn(setting).includes(name)));
  },
});
