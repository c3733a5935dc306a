import { row, scene, text } from '#engine/scene/contract';
import { leaderboardNodes, placeNodes } from '#features/common/leaderboard/leaderboardNodes';

export const testBoard = scene({
  path: 'Test/Leaderboard/board.object',
  size: [400, 300],
  nodes: { board: leaderboardNodes(400, 300, 60) },
});
export const testBoardRow = scene({
  path: 'Test/Leaderboard/row.object',
  max: 20,
  size: [386, 60],
  nodes: {
    ground: row({ look: 'tile', size: [386, 60] }, { place: placeNodes, nameText: text('Ada', { size: [200, 30] }) }),
  },
});
