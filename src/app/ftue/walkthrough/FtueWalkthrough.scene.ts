import {
  boundsLayoutElement,
  box,
  button,
  label,
  picture,
  renderStates,
  scene,
  sparks,
  states,
  timed,
} from '#engine/scene/contract';
import { bare, thing, turningRays } from '#engine/scene/pieces';

const stage = { size: [220, 220], at: [230, 20] } as const;
const whole = { size: [220, 220], at: [0, 0] } as const;
const background = bare(220, 220, { at: [0, 0] });
const shown = ['Show', 'Hide'] as const;
const says = (step: number, words: string) =>
  label(words, { fontSize: 24, lines: 2, size: [520, 80], at: [140, 256], shownIn: [`Step${step}`] });

export const ftueWalkthrough = scene({
  path: 'Ftue/Walkthrough/scene.object',
  root: 'popup',
  title: 'Your Path',
  nodes: {
    body: box(
      { size: [680, 420] },
      {
        bgStates: states(shown, {
          shineStates: states(shown, { rays: turningRays(380) }).with(whole),
          bgHolder1: background,
        }).with(stage),
        scale: boundsLayoutElement(stage).containing({
          slotStates: states(shown, { bgStates2: states(shown, { bgHolder2: background }).with(whole) }).with(whole),
        }),
        LeftSideInteractivePanel: states(shown, {
          bgStates4: states(shown, { bgHolder3: background }).with(whole),
        }).with(stage),
        bgStates5: states(shown, { bgHolder4: background }).with(stage),
        bgStates6: states(shown, {
          bgHolder5: background,
          fakeBonusStates: states(shown).with(whole),
          collectStates: states(shown).with(whole),
        }).with(stage),
        touchHook: button().with({ ...stage, look: 'none', label: '' }),
        pagesStates: timed(
          {
            Step1: 0,
            Step2: 0,
            Step3: 0,
            Step4: 0,
            Step5: 0,
            Step6: 0,
            Step7: 0,
            OUTRO_SKIP_3: 300,
            OUTRO_SKIP_5: 300,
            OUTRO_SKIP_7: 300,
          },
          {
            nodes: {
              dimStates: states(shown, { bubble: picture('field', { size: [540, 88], at: [0, 0] }) }).with({
                size: [540, 88],
                at: [130, 252],
              }),
              fxStates: states(shown, { glitter: sparks({ size: [420, 220], pin: 'center' }) }).with(stage),
              characterHolder: renderStates({ size: [140, 140], at: [0, 210] }).containing({
                guide: thing('genie', 140, { motion: 'float' }),
              }),
              words1: says(1, 'Welcome! I will show you the way\nto your first big prizes.'),
              words2: says(2, 'Your path stands left of the reels.\nEach mission ends in a reward.'),
              words3: says(3, 'Your first mission is waiting.\nLet us spin!'),
              words4: says(4, 'Well done, the first prize is yours!\nThe next one is twice as large.'),
              words5: says(5, 'Back to the reels:\nevery spin counts.'),
              words6: says(6, 'One mission is left,\nand it pays the most.'),
              words7: says(7, 'Spins raise your level.\nNew levels open new games!'),
              greenBtnStates: states(shown).with({ size: [220, 58], at: [230, 358] }),
              nextBtn: button('Up', 'Dis').with({ size: [220, 58], fontSize: 28, tint: 'go', at: [230, 358] }),
              statesSkipBtn: states(shown, {
                skipBTN: button().with({ size: [130, 46], label: 'Skip', tint: 'raised' }),
              }).with({ size: [130, 46], at: [540, 364] }),
            },
          },
        ).with({ size: [680, 420], at: [0, 0] }),
        lobbyBtnStates: states(shown, { lobbyBtn: button().with({ size: [130, 46], tint: 'raised' }) }).with({
          size: [130, 46],
          at: [10, 364],
        }),
      },
    ),
  },
});
