import {
  button,
  column,
  label,
  picture,
  progress,
  scene,
  series,
  sound,
  sparks,
  states,
  text,
  timed,
  touchArea,
} from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';

const whole = { size: ['fill', 'fill'], at: [0, 0], look: 'none' } as const;

/** How many places the carousel has. */
export const carouselPlaces = 5;
export const iconSize = [250, 330] as const;

export const gameRoomCarousel = scene({
  path: 'GameRoomLobby/Carousel/carousel.object',
  size: [960, 420],
  nodes: {
    scrollArea: touchArea(960, 420)
      .with({ at: [0, 0] })
      .containing({
        places: series('place_{0}', carouselPlaces, bare(...iconSize, { at: [0, 0], overlaps: true })),
      }),
    ftueStates: timed(
      { Off: 0, Intro: 600, On: 0 },
      { nodes: { glitter: sparks({ size: [960, 420], at: [0, 0], shownIn: ['Intro', 'On'] }) } },
    ).with({ size: [960, 420], at: [0, 0], look: 'none' }),
    ftueHolder: bare(960, 420, { at: [0, 0] }),
    scrollSound: sound(),
  },
});

export const gameRoomCarouselIcon = scene({
  path: 'GameRoomLobby/Carousel/icon.object',
  size: iconSize,
  max: carouselPlaces,
  nodes: {
    iconStates: timed(
      { Idle: 0, Front: 500 },
      {
        nodes: {
          rays: picture('rays', { size: [420, 420], pin: 'center', motion: 'turn', shownIn: ['Front'], opacity: 0.5 }),
          backStates: states(['Static', 'Ftue', 'Empty'], {
            card: picture('card', { size: iconSize, at: [0, 0], shownIn: ['Static'] }),
            ftueCard: picture('card', { size: iconSize, at: [0, 0], tint: 'gold', shownIn: ['Ftue'] }),
            emptyCard: picture('tile', { size: iconSize, at: [0, 0], shownIn: ['Empty'] }),
            silhouette: thing('joystick', 130, { pin: 'top', at: [0, 50], opacity: 0.35, shownIn: ['Empty'] }),
          }).with(whole),
          gameBtn: button('Up', 'Dis')
            .with({ ...whole, flow: 'stack' })
            .containing({
              iconHolder: bare(200, 180, { pin: 'top', at: [0, 22] }),
            }),
          ribbonsHolder: bare(230, 44, { at: [10, 8] }),
          nameText: text('Five of a Kind', { size: [230, 36], fontSize: 26, pin: 'bottom', at: [0, 62] }),
          prizeText: text('Win up to {0}', {
            size: [230, 28],
            fontSize: 18,
            color: 'gold',
            pin: 'bottom',
            at: [0, 30],
          }),
        },
      },
    ).with(whole),
  },
});

export const gameRoomProgressBar = scene({
  path: 'GameRoomLobby/Carousel/progressBar.object',
  size: [180, 24],
  max: carouselPlaces,
  nodes: {
    barStates: timed(
      { Hidden: 0, Intro: 300 },
      { nodes: { progressBarNode: progress({ size: [180, 20], shownIn: ['Intro'] }) } },
    ),
  },
});

/** On the first visit a touch anywhere begins. */
export const gameRoomFtue = scene({
  path: 'GameRoomLobby/Carousel/ftue.object',
  size: [960, 540],
  nodes: {
    // It reaches over the edges of the widest screen.
    closeButton: button().with({ size: [1500, 700], at: [-270, -90], look: 'none', label: '', overlaps: true }),
    bubble: column(
      { look: 'plate', size: [430, 116], pin: 'bottom', at: [0, 24], gap: 4 },
      {
        welcome: label('Welcome to the Game Room!', { size: [400, 36], fontSize: 26, color: 'gold' }),
        words: label('Play these games with your tokens and win coins. Touch to begin!', {
          size: [400, 54],
          lines: 2,
          fontSize: 19,
        }),
      },
    ),
  },
});
