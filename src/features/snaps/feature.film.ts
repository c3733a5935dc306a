import { MINUTE, SECOND } from '#core/dates';
import { intoMachine } from '#standin/features';
import type { Player } from '#standin/Player';
import type { FeatureScenes } from '#test/features/scenes';
import { completeAlbum, snapsTrail, startChase } from './snaps.standin';

const begin = [
  ...intoMachine,
  'SnapsWalkthrough.nextBtn',
  'SnapsWalkthrough.nextBtn',
  'SnapsWalkthrough.nextBtn',
] as const;
const emptyAlbum = (position: number, isPhotoSure: boolean) => (player: Player) =>
  void Object.assign(player.state(snapsTrail), { collected: [], position, isPhotoSure });

export default {
  'Photo album': {
    chaseAndSprint: {
      prepare: emptyAlbum(20, true),
      way: [
        ...begin,
        (player) => startChase(player),
        2500,
        { spins: 1 },
        3000,
        'SnapsSidePanel.sprintButton',
        { spins: 2 },
        4000,
        'SnapsPictureRewardPopup.snapBtn',
        'SnapsPictureRewardPopup.collectBtn',
        3000,
      ],
    },
    chaseLost: {
      prepare: emptyAlbum(20, true),
      way: [...begin, (player) => startChase(player), 2500, (player) => player.advanceClock(11 * MINUTE), { spins: 1 }],
    },
    /** The player watches its last seconds. */
    chaseTimeOver: {
      prepare: emptyAlbum(20, true),
      way: [
        ...begin,
        (player) => {
          startChase(player);
          const trail = player.state(snapsTrail);
          trail.chase = { ...trail.chase!, endsAt: player.now + 15 * SECOND };
        },
        { spins: 1 },
        18_000,
        { spins: 1 },
        4000,
      ],
    },
    coinsOnTheWay: {
      prepare: emptyAlbum(99, false),
      way: [...begin, { spins: 1 }, 'SnapsMilestone.leftBtn', 6000],
    },
    startAgain: {
      way: [
        ...begin,
        { spins: 1 },
        ...completeAlbum,
        'SnapsReCompletePopup.enterBtn',
        4000,
        'SnapsSidePanel.albumButton',
      ],
    },
  },
} satisfies FeatureScenes;
