import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import { ContentException } from '#engine/content/ContentException';
import { ISceneFactory } from '#engine/content/ISceneFactory';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { ControlPlace, UiControlClass } from '../controls/IUiControlFactory';
import { LivingControls } from '../controls/LivingControls';
import { IResourceMetadataUtils } from './IResourceMetadataUtils';

/** Loads the scene that a class names and builds an object of the class over it. */
export class ResourceObjectFactory {
  private readonly scope = inject(ILifetimeScope);
  private readonly scenes = inject(ISceneFactory);
  private readonly metadata = inject(IResourceMetadataUtils);
  private readonly living = inject(LivingControls);

  async createAsync<C extends UiControlClass>(type: C, values: readonly unknown[], place: ControlPlace = {}) {
    const path = this.pathOf(type, place.pathValues ?? values);
    return this.build(type, await this.scenes.createAsync(path, true, place.token), values, path);
  }

  /** Creates the object synchronously, so its folder must be loaded already. */
  create<C extends UiControlClass>(type: C, values: readonly unknown[], place: ControlPlace = {}) {
    const path = this.pathOf(type, place.pathValues ?? values);
    return this.build(type, this.scenes.create(path, true), values, path);
  }

  /** Returns `undefined` when the scene does not exist. */
  tryCreate<C extends UiControlClass>(type: C, values: readonly unknown[]): InstanceType<C> | undefined {
    try {
      return this.create(type, values);
    } catch (error) {
      if (error instanceof ContentException) return undefined;
      throw error;
    }
  }

  /** Returns the scene's path. Override it where paths are relative, as those of a machine are. */
  protected pathOf(type: UiControlClass, values: readonly unknown[]): string {
    return this.metadata.getResourceMetadata(type, ...values).path;
  }

  private build<C extends UiControlClass>(
    type: C,
    rootNode: ContainerNode,
    values: readonly unknown[],
    path: string,
  ): InstanceType<C> {
    try {
      const control = this.scope.create<UiControlClass>(type, rootNode, ...values);
      control.scenePath = path;
      this.living.add(control);
      return control as InstanceType<C>;
    } catch (error) {
      rootNode.control = undefined; // it is only half built
      rootNode.dispose();
      throw error;
    }
  }
}
export { ResourceObjectFactory as IResourceObjectFactory };
