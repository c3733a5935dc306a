import { box, button, column, holder, label, picture, scene, states, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { goodFortune } from '../../framework/components/goodFortune/GoodFortune.scene';
import { paytableScene } from '../../framework/components/popups/Paytable.scene';
import { accumulator } from '../../framework/components/progress/Progress.scene';

export const slot237Icons = featureIconsScene();

export const slot237Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...accumulator(0),
    key_indicator_holder: holder(104, 190).with({ at: [962, 314] }),
    ...goodFortune(),
  },
});

const bubbleTexts = {
  txt0: 'Press Activate to play at a bet that collects keys!',
  txt1: 'This bonus brought you a key: the next one pays more!',
  txt2: 'That game used up your keys. The next one brings a new key!',
  txt3: 'Your keys are used up. Collect new ones for bigger prizes!',
  txt4: 'At a higher bet this bonus brings a key. Press Activate!',
};
export type BubbleText = keyof typeof bubbleTexts;

const speech = ([id, words]: [string, string]) =>
  [
    `speech_${id}`,
    box(
      { look: 'window', size: [300, 104], at: [0, 0], shownIn: [id], motion: 'springIn' },
      {
        words: label(words, { size: [264, 76], lines: 3, fontSize: 22 }),
      },
    ),
  ] as const;

export const keyIndicatorScene = scene({
  path: 'slot/key_indicator.object',
  size: [104, 190],
  flow: 'stack',
  nodes: {
    card: picture('window', { size: [104, 140], at: [0, 0] }),
    face: states(['keys', 'character'], {
      counter: column(
        { pin: 'center', gap: 0, shownIn: ['keys'] },
        {
          key: thing('old key', 52),
          keysTxt: text('0', { size: [80, 38], fontSize: 34, color: 'gold' }),
          purpose: label('Each bonus\nbrings a key', { size: [92, 36], fontSize: 16, lines: 2 }),
        },
      ),
      character: thing('man elf', 84, { pin: 'top', at: [0, 4], shownIn: ['character'], motion: 'float' }),
    }).with({ size: [104, 140], at: [0, 0] }),
    offer: states(['Hide', 'Show'], {
      purposeOfBet: label('Bet for keys:', { size: [96, 20], at: [4, 90], fontSize: 15 }),
      keysBetTxt: text('4,000', { size: [96, 24], at: [4, 110], fontSize: 20, color: 'gold' }),
      activateBtn: button().with({ size: [104, 44], at: [0, 146], fontSize: 17 }),
    }).with({ size: [104, 190], at: [0, 0] }),
    bubble: timed(
      { hidden: 200, txt0: 300, txt1: 300, txt2: 300, txt3: 300, txt4: 300 },
      { nodes: Object.fromEntries(Object.entries(bubbleTexts).map(speech)) },
    ).with({ size: [300, 104], at: [-304, 10] }),
  },
});

export const slot237PaytableScene = scene({
  ...paytableScene,
  nodes: { keys_txt: text('', { fontSize: 20, size: [700, 30], color: 'gold' }) },
});
