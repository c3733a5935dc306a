import { box, picture, sparks, states } from '#engine/scene/contract';
import type { Tint } from '#engine/scene/palette';
import { turningRays } from '#engine/scene/pieces';

const whole = { size: [1136, 640], at: [0, 0] } as const;

/** Lays a colour, rays and sparks over the backdrop. */
const mood = (tint: Tint, shownIn: readonly string[]) =>
  box(
    { ...whole, shownIn },
    {
      wash: picture('flat', { ...whole, tint, opacity: 0.62 }),
      rays: turningRays(1400, { opacity: 0.6 }),
      stars: sparks(whole),
    },
  );

/**
 * The machine's backdrop, which turns golden in free spins and red in re-spins. A machine whose switcher posts other
 * states to another node declares its own: `background: switchedBackground('bg', ['bg'], ['fs'])`.
 */
export const switchedBackground = (
  id: string,
  regular: readonly string[],
  freeSpins: readonly string[],
  reSpins = ['re_spins'],
) =>
  states([...regular, ...freeSpins, ...reSpins], {
    backdrop: picture({ of: 'machine backdrop' }, whole),
    golden: mood('gold', freeSpins),
    fiery: mood('stop', reSpins),
  }).with({ ...whole, id });

/** `DefaultSceneSwitcher` needs these nodes. */
export const sceneSwitcherNodes = { background: switchedBackground('SceneSwitcher', ['RegularSpin'], ['FreeSpin']) };
