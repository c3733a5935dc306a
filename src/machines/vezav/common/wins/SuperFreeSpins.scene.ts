import { picture, scene } from '#engine/scene/contract';
import { celebration } from '#engine/scene/pieces';
import { freeSpinsScene } from '../../../framework/components/popups/Features.scene';

const title = (words: string, shownIn: readonly string[]) =>
  celebration(words, { pin: 'center', at: [0, -70], shownIn });

/** The popup of free spins that have a super kind, which begins in "freespins_super_add" and ends in "win_super". */
export function freeSpinsWithSuper(path: string) {
  const popup = freeSpinsScene(path, ['freespins_super_add'], ['win_super']);
  return scene({
    ...popup,
    nodes: {
      ...popup.nodes,
      begun: title('SUPER FREE SPINS', ['freespins_super_add']),
      added: title('FREE SPINS', ['default', 'freespins_add']),
      superWords: picture(
        { words: 'SUPER FREE SPINS' },
        { size: [420, 56], pin: 'center', at: [0, -190], shownIn: ['win_super'] },
      ),
    },
  });
}
