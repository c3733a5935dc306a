import { row, scene, text } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

export const palaceStarsBalanceBar = scene({
  path: 'Palace/UiComponents/starsBalanceBar.object',
  size: [170, 48],
  nodes: {
    pill: row(
      { look: 'pill', size: [160, 40], gap: 6, padding: 4 },
      { star: thing('star', 32), starsText: text('50', { size: [96, 32], fontSize: 24 }) },
    ),
  },
});
