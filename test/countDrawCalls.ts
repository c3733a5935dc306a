/** Runs in the page: the draw calls of the busiest among some frames. */
export async function countDrawCalls() {
  let calls = 0;
  const restorers: (() => void)[] = [];
  const contexts = [WebGLRenderingContext, WebGL2RenderingContext].map(({ prototype }) => prototype as object);
  for (const context of contexts as Record<string, (...values: unknown[]) => unknown>[]) {
    for (const name of Object.keys(context).filter((key) => /^draw(Arrays|Elements)/.test(key))) {
      const draw = context[name]!;
      restorers.push(() => (context[name] = draw));
      context[name] = function (...values) {
        calls++;
        return draw.apply(this, values);
      };
    }
  }
  let most = 0;
  for (let frame = 0; frame < 10; frame++, calls = 0) {
    await new Promise(requestAnimationFrame);
    most = Math.max(most, calls);
  }
  for (const restore of restorers) restore();
  return most;
}
