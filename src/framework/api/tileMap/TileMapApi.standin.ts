import { answers, type Player } from '#standin/answers';
import { TileMapApi } from './TileMapApi';

const size = { width: 6, height: 12 };
const PRIZE_KINDS = 4;

/** The character starts in a corner; about every fourth of the other tiles holds a prize. */
function layOutTiles({ random }: Player) {
  const cells = Array.from({ length: size.width * size.height }, (_none, index) => ({
    position: { column: index % size.width, row: Math.floor(index / size.width) },
    timesVisited: index === 0 ? 1 : 0,
    prizeId: index > 0 && random.next(4) === 0 ? 1 + random.next(PRIZE_KINDS) : 0,
  }));
  return { size, cells, currentPosition: { column: 0, row: 0 }, completedMoves: [] };
}

export default answers(TileMapApi, {
  resetAsync: ({ requestId }, player) => player.once(`tile map ${requestId}`, () => layOutTiles(player)),
});
