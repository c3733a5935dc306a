import type { Scenes } from '#test/machines/scenes';
import { Slot248Constants } from './Slot248Config';

const { landedSock, rolledSock } = Slot248Constants;

export default {
  /** The lines of the first spin pay, and socks on all reels bring one of the pots. */
  allSocks: {
    rule: 'socks',
    until: ({ results }) =>
      results[0]!.winAmount > 0 &&
      results.at(-1)!.viewReels[0]!.every((icon) => icon === landedSock || icon === rolledSock),
  },
} satisfies Scenes;
