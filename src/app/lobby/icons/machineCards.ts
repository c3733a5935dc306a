import { ColorTools } from '../../../engine/graphics/math/ColorTools';
import { colorOf } from '../../../engine/scene/palette';
import { SceneUiControlBase } from '../../ui/SceneUiControlBase';
import { type NodesOf, ui } from '../../ui/ui';
import { machineCard, tallMachineCard } from './Icons.scene';

/** Over the art of a machine that cannot be played. */
export const closedColor = /* @__PURE__ */ ColorTools.fromRgb(0x8c86a4);

/** The art of a machine that has none of its own: the colour of its name, its first letter, and the name. */
export abstract class MachineCardBase extends SceneUiControlBase {
  declare readonly nodes: NodesOf<typeof machineCard>;

  setName(name: string) {
    const { nodes } = this;
    nodes.face.transformModel.color = colorOf({ of: name });
    nodes.initial.text = nodes.initialShadow.text = name.charAt(0).toUpperCase();
    nodes.name.text = name;
  }
  /** Darkens all but the name, which has to stay readable. */
  setClosed(isClosed: boolean) {
    this.nodes.art.transformModel.color = isClosed ? closedColor : ColorTools.WHITE;
  }
}
export class MachineCardUiControl extends ui(MachineCardBase, machineCard) {}
export class TallMachineCardUiControl extends ui(MachineCardBase, tallMachineCard) {}
