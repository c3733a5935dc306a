import { answers, playerState, textsIn } from '#standin/answers';
import { UserSettingsApi } from './UserSettingsApi';

/** As pairs, since a key is the client's choice and may be any text. */
const settings = playerState('user settings', () => ({ pairs: [] as [key: string, value: string][] }));

export default answers(UserSettingsApi, {
  getAsync: ({ keys }, player) =>
    new Map(player.state(settings).pairs.filter(([key]) => !keys || textsIn(keys).includes(key))),
  putAsync: ({ key, value }, player) => {
    const state = player.state(settings);
    state.pairs = [...new Map(state.pairs).set(key, value)];
  },
});
