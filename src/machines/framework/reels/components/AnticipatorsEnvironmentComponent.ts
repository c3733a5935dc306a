import { ContainerNode } from '#engine/nodes/ContainerNode';
import { EnvironmentComponentBase } from '../../core/components/SlotComponentBase';
import type { IResourceNameConvention } from '../../core/config/resourceConventions';
import { AnticipatorActivator } from '../anticipation/AnticipatorActivator';
import { CompositeIconActivator, type IIconActivator } from '../anticipation/IIconActivator';

/** By engine, the activators of what is drawn over an anticipated reel and of what is drawn behind its icons. */
export interface AnticipatorDto {
  readonly anticipatorsActivator: readonly AnticipatorActivator[];
  readonly anticipatorsBgActivator: readonly AnticipatorActivator[];
}

/** Loads the anticipators, and gives each engine an activator for them. */
export class AnticipatorsEnvironmentComponent extends EnvironmentComponentBase {
  protected anticipatorsScene: ContainerNode | undefined;
  protected anticipatorsActivator: readonly AnticipatorActivator[] = [];
  protected anticipatorsBgActivator: readonly AnticipatorActivator[] = [];

  override processEnvironment() {
    const { resourceConvention } = this.machineEnvironment.slotParams;
    this.anticipatorsScene = this.loadScene(resourceConvention);
    this.anticipatorsScene.initialize();
    const description = this.getAnticipatorDto(resourceConvention);
    this.anticipatorsActivator = description.anticipatorsActivator;
    this.anticipatorsBgActivator = description.anticipatorsBgActivator;
    this.setActivators(this.createAnticipatorActivator(description));
  }

  override unload() {
    for (const activator of [...this.anticipatorsActivator, ...this.anticipatorsBgActivator]) activator.deinitialize();
    this.anticipatorsScene?.dispose();
  }

  protected loadScene({ anticipatorsPath }: IResourceNameConvention): ContainerNode {
    return this.machineEnvironment.resourceFactory.load(ContainerNode, anticipatorsPath);
  }

  protected getAnticipatorDto({ animationName }: IResourceNameConvention): AnticipatorDto {
    const create = (pattern: string) => {
      const nodes = AnticipatorActivator.findAnticipators(this.anticipatorsScene!, pattern, animationName);
      return this.machineEnvironment.reelEngines.map(
        (engine) => new AnticipatorActivator(engine, nodes, animationName),
      );
    };
    return { anticipatorsActivator: create('anticipator_{0}'), anticipatorsBgActivator: create('anticipator_bg_{0}') };
  }

  protected createAnticipatorActivator(description: AnticipatorDto): IIconActivator[] {
    return description.anticipatorsActivator.map((front, index) => {
      const back = description.anticipatorsBgActivator[index]!;
      front.engine.animIconRenderObject.node.insertChild(0, front.node);
      back.engine.iconRenderObject.node.insertChild(0, back.node);
      return new CompositeIconActivator([back, front]);
    });
  }

  protected setActivators(activators: IIconActivator[]) {
    this.machineEnvironment.anticipatorActivator = activators;
  }
}

/** Gives only the first engine its activator. */
export class SingleAnticipatorComponent extends AnticipatorsEnvironmentComponent {
  protected override setActivators([first]: IIconActivator[]) {
    this.machineEnvironment.anticipatorActivator[0] = first!;
  }
}
