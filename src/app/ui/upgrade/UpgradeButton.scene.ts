import { button, label, scene, states, timed } from '#engine/scene/contract';

const words = (text: string, state: string) => label(text, { shownIn: [state], size: [180, 56], fontSize: 22 });

export const upgradeButton = scene({
  path: 'UpgradeButton/scene{LandscapeLac}.object',
  args: ['LandscapeLac', 'Portrait'],
  flow: 'stack',
  nodes: {
    upgradeBtnStates: timed(
      { Enabled: 200, Disabled: 0 },
      { nodes: { upgradeBtn: button().with({ size: [180, 56], tint: 'gold', label: '' }) } },
    ),
    textStates: states(['TextActivate', 'TextUpgrade', 'TextMaxed'], {
      activate: words('Activate', 'TextActivate'),
      upgrade: words('Upgrade', 'TextUpgrade'),
      maxed: words('Maxed', 'TextMaxed'),
    }).with({ flow: 'stack' }),
  },
});
