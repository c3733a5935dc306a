import { buttonSkin } from '#app/topPanel/barSkins';
import {
  box,
  button,
  column,
  holder,
  label,
  picture,
  row,
  scene,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { shining, thing, turningRays } from '#engine/scene/pieces';

export const skinEntrance = scene({
  path: 'SkinSpinBooster/Entrance/entrance.object',
  size: [56, 56],
  nodes: {
    entranceBtn: button()
      .with({ size: [56, 56], padding: 0, flow: 'stack' })
      .containing({
        palette: thing('artist palette', 40),
        maintenance: states(['Off', 'On'], {
          repairs: box({ look: 'dim', size: [56, 56], flow: 'stack' }, { tools: thing('hammer and wrench', 34) }),
        }).with({ size: [56, 56], flow: 'stack' }),
      }),
    notification: states(['Hide', 'Show'], {
      badge: box(
        { look: 'badge', tint: 'stop', size: [24, 24], padding: 0, flow: 'stack' },
        { notificationText: text('1', { fontSize: 15, size: [22, 18] }) },
      ),
    }).with({ size: [24, 24], pin: 'topRight', at: [-6, -6] }),
  },
});

/** A small spin button in the skin. */
export const skinIcon = scene({
  path: 'SkinSpinBooster/Icon/icon.object',
  size: [150, 88],
  max: 6,
  nodes: {
    button: picture('tile', { size: [126, 64], pin: 'center', tint: 'go', overlaps: true }),
    skin: buttonSkin(126, 64),
    words: label('SPIN', { size: [110, 44], fontSize: 32, pin: 'center' }),
  },
});

export const itemSize = { width: 190, height: 216 } as const;
export const itemsInScroll = 3;

export const skinSpinGalleryItem = scene({
  path: 'SkinSpinBooster/galleryPopup/item.object',
  size: [itemSize.width, itemSize.height],
  max: 8,
  nodes: {
    skinBtn: button()
      .with({ size: [178, 204], pin: 'center', tint: 'raised', flow: 'column', gap: 8, padding: 8 })
      .containing({
        skinNameText: text('Ocean', { size: [160, 30], fontSize: 22, color: 'gold' }),
        iconHolder: holder(150, 88),
        wearing: timed(
          { Off: 0, On: 400 },
          {
            nodes: {
              choose: label('Use', {
                size: [150, 38],
                look: 'tile',
                tint: 'go',
                fontSize: 18,
                shownIn: ['Off'],
                pin: 'center',
              }),
              worn: row(
                { size: [150, 34], gap: 6, pin: 'center', shownIn: ['On'] },
                { check: thing('check mark button', 28), wornWords: label('In use', { size: [70, 30], fontSize: 20 }) },
              ),
              stars: sparks({ size: [150, 60], pin: 'center', shownIn: ['On'] }),
            },
          },
        ).with({ size: [150, 40], briefly: [] }),
      }),
    novelty: states(['Hide', 'Show', 'Shine'], {
      newBadge: label('NEW', {
        look: 'badge',
        tint: 'stop',
        size: [52, 26],
        fontSize: 15,
        motion: 'pulse',
        movesIn: ['Shine'],
      }),
    }).with({ size: [52, 26], pin: 'topRight', at: [4, 4] }),
  },
});

export const skinSpinGalleryDot = scene({
  path: 'SkinSpinBooster/galleryPopup/dot.object',
  size: [24, 24],
  max: 8,
  states: { idle: 0, 'active-dot-appear': 200, 'active-dot-disappear': 200, 'dot-disappear': 200 },
  nodes: {
    quiet: picture('dot', {
      size: [12, 12],
      pin: 'center',
      tint: 'line',
      shownIn: ['idle', 'active-dot-disappear'],
    }),
    active: picture('dot', { size: [18, 18], pin: 'center', tint: 'gold', shownIn: ['active-dot-appear'] }),
  },
});

const arrow = (shape: 'arrowLeft' | 'arrowRight') =>
  button('Up', 'Dis')
    .with({ size: [48, 72], padding: 0 })
    .containing({ sign: picture(shape, { size: [22, 22] }) });

export const skinSpinGalleryPopup = scene({
  path: 'SkinSpinBooster/galleryPopup/galleryPopup.object',
  root: 'popup',
  title: 'Skins',
  nodes: {
    body: column(
      { gap: 12 },
      {
        strip: row(
          { gap: 8 },
          {
            leftBtn: arrow('arrowLeft'),
            contentHolder: holder(itemsInScroll * itemSize.width, itemSize.height).containing({
              itemsLayout: holder(itemSize.width, itemSize.height).with({ at: [0, 0] }),
            }),
            rightBtn: arrow('arrowRight'),
          },
        ),
        paginatorHolder: holder(144, 24).containing({ paginatorLayout: holder(24, 24).with({ at: [0, 0] }) }),
      },
    ),
    infoBtn: button().with({ size: [44, 44], label: 'i', fontSize: 24, padding: 0, pin: 'topLeft', at: [12, 12] }),
    closeBtn: button(),
  },
});

const go = (words: string) => button().with({ size: [240, 58], label: words, tint: 'go', fontSize: 24 });

export const skinSpinWelcome = scene({
  path: 'SkinSpinBooster/Walkthrough/welcome.object',
  root: 'popup',
  title: 'Dress your game',
  nodes: {
    body: column(
      { gap: 16, size: [500, 'fit'] },
      {
        art: shining('artist palette', 130),
        welcomeWords: label('Skins give the bars and your spin button a new look, in every machine.', {
          size: [460, 60],
          fontSize: 21,
          lines: 2,
        }),
        nextBtn: go('Get a free skin'),
      },
    ),
    closeBtn: button(),
  },
});

export const skinSpinReward = scene({
  path: 'SkinSpinBooster/Walkthrough/reward.object',
  root: 'popup',
  title: 'A new skin!',
  nodes: {
    body: column(
      { gap: 16, size: [500, 'fit'] },
      {
        prize: box(
          { size: [300, 130] },
          { rays: turningRays(260), skinHolder: holder(150, 88).with({ pin: 'center' }) },
        ),
        skinText: text('Ocean', { size: [460, 36], fontSize: 28, color: 'gold' }),
        galleryBtn: go('See all skins'),
      },
    ),
    closeBtn: button(),
  },
});
