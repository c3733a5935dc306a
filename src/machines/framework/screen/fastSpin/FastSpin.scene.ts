import { button, label, scene, states } from '#engine/scene/contract';
import { thing, turningRays } from '#engine/scene/pieces';

const face = { size: [76, 76], padding: 0, pin: 'center' } as const;
const words = (text: string) => label(text, { fontSize: 17, size: [70, 22], pin: 'bottom', at: [0, 8] });
const sign = (of: string) => thing(of, 42, { pin: 'top', at: [0, 5] });

export const fastSpinButtons = scene({
  path: 'FastSpin/Button/scene.object',
  size: [76, 76],
  flow: 'stack',
  nodes: {
    faces: states(['Spin', 'Stop'], {
      fastSpinBtn: button('Up', 'Dis')
        .with({ ...face, tint: 'raised', shownIn: ['Spin'] })
        .containing({ fastSign: sign('high voltage'), fastWords: words('Fast') }),
      stopBtn: button('Up', 'Highlight')
        .with({ ...face, tint: 'raised', shownIn: ['Stop'] })
        .containing({
          highlight: turningRays(150, { shownIn: ['Highlight'] }),
          stopSign: sign('stop sign'),
          stopWords: words('Stop'),
        }),
    }).with(face),
  },
});

export const fastSpinConfirmation = scene({
  path: 'FastSpin/Confirmation/scene.object',
  root: 'popup',
  title: 'Fast spin',
  about: 'high voltage',
  flow: 'column',
  nodes: {
    words: label('The reels spin fast, again and again,\nuntil you press Stop.', {
      fontSize: 22,
      size: [440, 60],
      lines: 2,
    }),
    startBtn: button().with({ size: [240, 60], fontSize: 28, tint: 'go' }),
    closeBtn: button(),
  },
});
