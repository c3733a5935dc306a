import { box, button, label, picture, progress, row, scene, states, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

const faces = {
  Sad: 'neutral face',
  Section1: 'slightly smiling face',
  Section2: 'grinning face with big eyes',
  Section3: 'beaming face with smiling eyes',
  Section4: 'star struck',
};
const moods = Object.keys(faces) as (keyof typeof faces)[];

/** How happy the pet is. The face on top tells what that is worth. */
export const petHappiness = scene({
  path: 'PetCommon/MainPage/happiness.object',
  size: [72, 230],
  flow: 'stack',
  nodes: {
    track: picture('pill', { size: [30, 150], at: [21, 76], tint: 'night' }),
    barHolder: box(
      { size: [30, 150], at: [21, 76] },
      { bar: progress({ size: [140, 20], at: [-55, 65], tint: 'gold' }).with({ overlaps: true }) },
    ),
    glow: states(['Off', 'On'], {
      light: picture('glow', { size: [120, 120], tint: 'gold', pin: 'top', at: [0, -24], motion: 'blink' }),
    }).with({ size: [72, 72], at: [0, 0], overlaps: true }),
    smileBtn: button()
      .with({ look: 'none', label: '', size: [72, 72], at: [0, 0] })
      .containing({
        smileStates: states(
          moods,
          Object.fromEntries(
            moods.map((mood) => [`face${mood}`, thing(faces[mood], 64, { pin: 'center', shownIn: [mood] })]),
          ),
        ).with({ size: [72, 72], flow: 'stack' }),
      }),
    percent: timed(
      { Hide: 200, TextOn: 1500 },
      {
        nodes: {
          bubble: row(
            { look: 'panel', size: [150, 44], gap: 4, padding: 0 },
            {
              coin: thing('coin', 28),
              percentText: text('125%', { size: [70, 34], fontSize: 24, color: 'gold' }),
            },
          ),
        },
      },
    ).with({ size: [150, 44], at: [-156, 14], overlaps: true }),
  },
});

/** What the meter is worth with the pass. */
export const petHappinessTooltip = scene({
  path: 'PetCommon/MainPage/happinessTooltip.object',
  size: [270, 96],
  nodes: {
    tooltipStates: timed(
      { Hide: 150, Show: 150 },
      {
        nodes: {
          words: label('With the Pet Pass, a happy pet brings up to half as many coins more!', {
            look: 'window',
            size: [270, 96],
            lines: 3,
            fontSize: 18,
          }),
        },
      },
    ).with({ size: [270, 96], at: [78, -6], overlaps: true }),
  },
});
