import { vi } from 'vitest';
import type { IQuad } from '#engine/graphics/batch/Quad';
import type { Transform2D } from '#engine/graphics/math/Transform2D';
import type { Game } from '#engine/scene/Game';

export interface DrawnQuad {
  /** Left, top, right and bottom in the world. */
  readonly box: number[];
  readonly uv: number[];
  readonly color: number;
}

/** Plays one frame of a headless game, and tells what reached the sprite batch. */
export function drawnQuads(game: Game): DrawnQuad[] {
  const drawn: DrawnQuad[] = [];
  const note = ({ x1, y1, x2, y2, u1, v1, u2, v2 }: IQuad, transform: Transform2D, color: number) => {
    const corners = [transform.transformVector({ x: x1, y: y1 }), transform.transformVector({ x: x2, y: y2 })];
    drawn.push({ box: corners.flatMap(({ x, y }) => [+x.toFixed(3), +y.toFixed(3)]), uv: [u1, v1, u2, v2], color });
  };
  const context = game.renderContext;
  using _one = vi
    .spyOn(context.spriteBatch, 'draw')
    .mockImplementation((_, quad, transform, color) => note(quad, transform, color));
  using _many = vi.spyOn(context.spriteBatch, 'drawGlyphs').mockImplementation((_, quads, count, transform, color) => {
    for (const quad of quads.slice(0, count)) note(quad, transform, color);
  });
  game.step(0);
  return drawn;
}
