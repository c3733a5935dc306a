import { holder, scene, timed, touchArea } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

const moods = {
  Regular: 0,
  Feed: 1600,
  Happy: 900,
  Hungry: 0,
  Happy2: 900,
  Happy3: 900,
  Happy4: 900,
  Sleep: 0,
} as const;

/** The pet itself. Its folder comes from the art's release and the pet's age. */
export const petLevel = scene({
  path: '{WorldMapPetYetti}/Character{1}/petLevel.object',
  max: 8,
  size: [300, 270],
  nodes: {
    moodStates: timed(moods, { nodes: { pet: thing('dog face', 200) } }).with({ size: [300, 270] }),
    accessoryHolder: holder(300, 270).with({ pin: 'center' }),
  },
});

export const petCharacter = scene({
  path: 'PetCommon/MainPage/character.object',
  size: [440, 430],
  nodes: {
    petArea: touchArea(260, 250).with({ pin: 'top', at: [0, 20] }),
    levelUpAnimStates: timed({ Off: 0, On: 1600 }, { events: { startChangeCharacter: 'On', animationEnded: 'On' } }),
    characterHolder: holder(300, 270).with({ pin: 'top' }),
    washMeHolder: holder(300, 270).with({ pin: 'top' }),
    feedBtnHolder: holder(440, 150).with({ pin: 'bottom' }),
  },
});

/** The egg of the first visit, and the pet that hatches from it. */
export const petWalkthroughCharacter = scene({
  path: 'Pet/Walkthrough{Pet}/pet.object',
  size: [300, 270],
  nodes: {
    petSpineRoot: timed(
      {
        DEFAULT: 0,
        BORN: 1200,
        EGG: 0,
        CRACK: 900,
        CRACKED: 0,
        OUT: 900,
        IDLE_REPEAT: 0,
        HAPPY: 900,
        SLEEP_IDLE_REPEAT: 0,
        SLEEP_2_FEED: 1600,
        FEED: 1600,
      },
      {
        nodes: { egg: thing('egg', 160), pet: thing('dog face', 200) },
      },
    ).with({ size: [300, 270] }),
  },
});
