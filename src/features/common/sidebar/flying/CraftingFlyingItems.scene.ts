import { colorCorrection, renderStates, scene, states, text } from '#engine/scene/contract';
import { bare, thing, turningRays } from '#engine/scene/pieces';

const boxOf = (of: string) => thing(of, 56);

export const craftingFlyingItems = scene({
  path: 'WidgetSidebar/FlyingAnimations/craftingtems.object',
  root: 'layoutElement',
  size: [200, 230],
  nodes: {
    craftingItems: states(['Show', 'Hide'], {
      rays: turningRays(260),
      title_bar: renderStates().containing({
        titleTxt: text('New item!', { fontSize: 22, color: 'gold', size: [190, 28] }),
      }),
      item_big: colorCorrection({ size: [100, 100] }).containing({
        itemHolder: bare(100, 100),
      }),
      from_txt: renderStates().containing({ underTxt: text('From a box', { size: [190, 24] }) }),
      boxState: states(['Closed', 'Open'], {
        boxTypeClosed: states(['Default'], { closed: boxOf('wrapped gift') }).with({ shownIn: ['Closed'] }),
        boxTypeOpen: states(['Default'], { opened: boxOf('takeout box') }).with({ shownIn: ['Open'] }),
      }).with({ flow: 'stack' }),
    }).with({ flow: 'column', gap: 2 }),
  },
});
