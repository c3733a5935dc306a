import { box, button, column, holder, label, layout, picture, row, scene, states, text } from '#engine/scene/contract';
import { amount, thing } from '#engine/scene/pieces';

const bare = (width: number | 'fill', height: number) => holder(width, height).with({ look: 'none' });

/** One dish on the counter, with what it needs and what it pays. */
export const craftingCraftPageScreen = scene({
  path: 'Crafting/CraftPage/screen.object',
  size: [1136, 640],
  grows: 1,
  max: 2,
  nodes: {
    backgroundHolder: bare('fill', 640).with({ at: [0, 0] }),
    counter: picture('flat', { tint: { of: 'Crafting' }, size: ['fill', 210], pin: 'bottom' }),
    counterEdge: picture('bar', { tint: 'gold', size: ['fill', 16], pin: 'bottom', at: [0, 206] }),
    cook: thing('woman cook', 210, { pin: 'top', at: [-250, 230], motion: ['breathe', 'float'] }),
    plate: picture({ of: 'kitchen plate' }, { size: [290, 76], pin: 'top', at: [40, 384] }),
    dishHolder: bare(210, 210).with({ pin: 'top', at: [40, 196] }),
    readyStates: states(['Missing', 'Ready'], {
      steam: picture(
        { of: 'kitchen steam' },
        { size: [150, 110], pin: 'top', shownIn: ['Ready'], motion: ['float', 'blink'] },
      ),
    }).with({ size: [290, 120], pin: 'top', at: [40, 112], look: 'none', overlaps: true }),
    sign: box(
      { look: 'plate', size: [330, 56], pin: 'top', at: [40, 68] },
      { nameText: text('Hamburger', { size: [306, 44], fontSize: 32, color: 'gold', pin: 'center' }) },
    ),
    prize: column(
      { look: 'plate', size: [190, 110], pin: 'top', at: [310, 250], gap: 4 },
      {
        coins: amount('coin', 'coinsText', text('50,000', { size: [112, 34], fontSize: 26, color: 'gold' })),
        points: row(
          { gap: 6 },
          { hat: thing('cook', 36), pointsText: text('+20', { size: [112, 30], fontSize: 24, align: 'left' }) },
        ),
      },
    ),
    resourceContainer: layout({ size: [620, 104], pin: 'bottom', at: [0, 94], align: 'center', gap: 10, look: 'none' }),
    craftBtn: button('Dis', 'Up')
      .with({ size: [260, 64], pin: 'bottom', at: [0, 14], label: '', padding: 0, tint: 'go' })
      .containing({
        craftBtnTypes: states(['Prepare', 'ShopAndPrepare'], {
          cookIt: label('Cook!', { fontSize: 32, size: [240, 44], pin: 'center', shownIn: ['Prepare'] }),
          shop: label('Shop & cook', { fontSize: 28, size: [240, 44], pin: 'center', shownIn: ['ShopAndPrepare'] }),
        }).with({ size: [260, 64], look: 'none', pin: 'center' }),
      }),
    top: picture('bar', { size: ['fill', 54], at: [0, 0] }),
    backBtn: button().with({ size: [110, 46], pin: 'topLeft', at: [8, 4], fontSize: 20 }),
    closeBtn: button().with({ size: [46, 46], pin: 'topRight', at: [8, 4], label: '×', fontSize: 32, padding: 0 }),
  },
});

/** An ingredient, and how many of it the player has. */
export const craftingCraftPageResource = scene({
  path: 'Crafting/CraftPage/resourceItem.object',
  root: 'layoutElement',
  max: 12,
  size: [104, 104],
  look: 'tile',
  nodes: {
    resourceImageHolder: bare(62, 62).with({ pin: 'top', at: [0, 6] }),
    quantityText: text('1 / 1', { size: [96, 26], fontSize: 20, pin: 'bottom', at: [0, 5] }),
  },
});
