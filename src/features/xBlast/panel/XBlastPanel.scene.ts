import { button, holder, scene, sound, sparks, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { fromTop, gamePanelScene } from '../../common/barGames/panel/gamePanelScene';

export const xBlastProgressionPanel = gamePanelScene(
  'XBlast/XBlastProgressionPanel2/progressionPanel.object',
  { title: 'XBlast', verb: 'Blast', pick: 'pick', picks: 'picks' },
  {
    itemProgression: timed(
      { Rest: 0, Anim: 400 },
      {
        nodes: {
          goToBoardBtn: button()
            .with({ look: 'none', size: [60, 60], padding: 0 })
            .containing({ hero: thing('firecracker', 58) }),
          lightning: thing('high voltage', 40, { pin: 'center', shownIn: ['Anim'], motion: 'blink' }),
          shimmer: sparks({ size: [100, 70], pin: 'center', shownIn: ['Anim'] }),
        },
      },
    ).with({ size: [60, 60], briefly: ['Anim'], ...fromTop(38) }),
    itemCollect: timed(
      { Rest: 0, Collect: 300 },
      {
        events: { lightningReady: 'Collect' },
        nodes: { spark: thing('collision', 44, { shownIn: ['Collect'], motion: 'springIn' }) },
      },
    ).with({ size: [44, 44], briefly: ['Collect'], ...fromTop(46) }),
    itemAppearHolder: holder(104, 18).with(fromTop(101)),
    progressSound: sound(),
  },
);

export const xBlastItemAppear = scene({
  path: 'XBlast/XBlastProgressionPanel2/itemAppear.object',
  max: 2,
  size: [104, 18],
  nodes: {
    appearance: timed(
      { Rest: 0, ProgressUpdated: 900 },
      { nodes: { glitter: sparks({ size: [104, 30], pin: 'center', shownIn: ['ProgressUpdated'] }) } },
    ).with({ size: [104, 18], briefly: ['ProgressUpdated'] }),
  },
});
