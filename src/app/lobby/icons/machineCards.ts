import { colorOf } from '../../../engine/scene/palette';
import { SceneUiControlBase } from '../../ui/SceneUiControlBase';
import { type NodesOf, ui } from '../../ui/ui';
import { machineCard, tallMachineCard } from './Icons.scene';

/** The art of a machine that has none of its own: the colour of its name, its first letter, and the name. */
export abstract class MachineCardBase extends SceneUiControlBase {
  declare readonly nodes: NodesOf<typeof machineCard>;

  setName(name: string) {
    const { nodes } = this;
    nodes.face.transformModel.color = colorOf({ of: name });
    nodes.initial.text = nodes.initialShadow.text = name.charAt(0).toUpperCase();
    nodes.name.text = name;
  }
}
export class MachineCardUiControl extends ui(MachineCardBase, machineCard) {}
export class TallMachineCardUiControl extends ui(MachineCardBase, tallMachineCard) {}
