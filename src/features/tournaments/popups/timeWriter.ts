import { shortTime } from '#app/ui/countdown/timeTexts';
import type { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { formatComposite } from '#engine/text/numericPattern';

/** Writes the time that is left into the node's own words. */
export function timeWriter(node: TextRendererNode) {
  const pattern = node.text;
  return (left: number) => {
    const time = formatComposite(pattern, shortTime(left));
    if (node.text !== time) node.text = time;
  };
}
