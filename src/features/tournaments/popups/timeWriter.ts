import { shortTime } from '#app/ui/countdown/timeTexts';
import { DAY } from '#core/dates';
import type { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { formatComposite } from '#engine/text/numericPattern';

/** Writes the time that is left into the node's own words. */
export function timeWriter(node: TextRendererNode) {
  const pattern = node.text;
  return (left: number) => {
    const days = Math.floor(left / DAY);
    const time = formatComposite(pattern, days ? `${days}d ${shortTime(left)}` : shortTime(left));
    if (node.text !== time) node.text = time;
  };
}
