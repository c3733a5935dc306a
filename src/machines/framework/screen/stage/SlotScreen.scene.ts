import { holder, scene } from '#engine/scene/contract';

const whole = () => holder('fill', 'fill').with({ pin: 'topLeft' });

export const slotScreen = scene({
  path: 'Slots/Screen/screen.object',
  root: 'screen',
  look: 'backdrop',
  max: 2,
  nodes: {
    gameHolder: whole(),
    sidePanelHolder: holder(90, 472).with({ pin: 'topLeft', at: [0, 68] }),
    widgetSidebarHolder: holder(90, 320).with({ pin: 'topRight', at: [0, 68] }),
    footerHolder: whole(),
    collectiblesHolder: holder(180, 56).with({ pin: 'bottomLeft', at: [8, 100] }),
    upgradeButtonTooltipHolder: holder(300, 120).with({ pin: 'bottomLeft', at: [8, 164] }),
    bonusHolder: whole(),
    loadingHolder: whole(),
  },
});
