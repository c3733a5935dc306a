import { answers } from '#standin/answers';
import type { Rule } from '#standin/slots/Rule';
import { gamesOf } from '#standin/slots/slotGame';
import { Table } from '#standin/slots/Table';
import { TileMapApi } from './TileMapApi';

/** A rule whose map the player may ask for anew when he has reached its end. */
export interface TileMapRule extends Rule {
  readonly mapTypeId: number;
  resetMap(table: Table): object;
}
const hasMap = (rule: Rule, mapTypeId: number): rule is TileMapRule =>
  'mapTypeId' in rule && rule.mapTypeId === mapTypeId;

export default answers(TileMapApi, {
  resetAsync: ({ requestId, mapTypeId }, player, { server }) =>
    player.once(`tile map ${requestId}`, () => {
      for (const game of gamesOf(server).values()) {
        for (const rule of game.rules) {
          if (hasMap(rule, Number(mapTypeId))) return rule.resetMap(new Table(game, player));
        }
      }
      return {};
    }),
});
