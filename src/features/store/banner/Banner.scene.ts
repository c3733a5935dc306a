import { button, label, picture, row, scene, states } from '#engine/scene/contract';
import { bare } from '#engine/scene/pieces';

const size = [760, 50] as const;
const strip = { look: 'panel', size, gap: 12, padding: 0, pin: 'center' } as const;

export const newStoreBanner = scene({
  path: 'NewStore/MainScene/banner.object',
  root: 'layoutElement',
  size: [776, 52],
  nodes: {
    bannerStates: states(['Default', 'TransitionToDefault', 'Custom', 'Upgrade'], {
      usual: row(
        { ...strip, shownIn: ['Default', 'TransitionToDefault'] },
        {
          defaultHolder: bare(42, 42),
          slogan: picture({ words: 'Bigger packages, bigger gifts' }, { size: [460, 40] }),
        },
      ),
      custom: row(
        { ...strip, shownIn: ['Custom'] },
        {
          bannerBtn: button()
            .with({ look: 'none', label: '', size })
            .containing({ holder: bare(...size) }),
        },
      ),
      upgrade: row(
        { ...strip, shownIn: ['Upgrade'] },
        {
          upgradeHolder: bare(42, 42),
          invitation: label('Members get more coins in every package', {
            size: [420, 30],
            fontSize: 22,
            color: 'gold',
          }),
          contactHostBtn: button().with({ label: 'Contact host', tint: 'go', size: [150, 42], fontSize: 18 }),
        },
      ),
    }).with({ size, pin: 'center' }),
  },
});
