import { type Scenes, winsPot } from '#test/machines/scenes';

export default { wheelJackpot: { rule: 'wheel', until: winsPot(2) } } satisfies Scenes;
