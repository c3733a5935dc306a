import { inject } from '#core/di/inject';
import { type CancellationToken, OperationCanceledException } from '#core/tasks/CancellationToken';
import type { ISize } from '#engine/graphics/math/Size';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { PathValue } from '#engine/scene/contract';
import { IUiControlFactory, type UiControlClass } from '../controls/IUiControlFactory';
import type { SceneUiControlBase } from '../controls/SceneUiControlBase';
import type { ControlClass } from '../controls/ui';
import { PageTable } from './PageTable';
import type { IScrollControlsBehavior } from './scrollControls';

export interface PageTableSettings {
  readonly placeholder: ContainerNode;
  readonly pageCount: number;
  /** The size of one page; by default that of the placeholder. */
  readonly size?: ISize;
  readonly behaviours?: IScrollControlsBehavior;
  readonly token?: CancellationToken;
  /** The values for the braces of the scene's path; the index is none of them. */
  readonly pathValues?: readonly PathValue[];
}

export class PageTableFactory {
  private readonly controls = inject(IUiControlFactory);

  /** Puts pages of one class into the placeholder. Each is built with its index, counted from 0, and the values. */
  async createTable<V extends SceneUiControlBase, A extends unknown[]>(
    type: ControlClass<V> & (new (rootNode: ContainerNode, index: number, ...values: A) => V),
    {
      placeholder,
      pageCount,
      size = placeholder.boundingRect.size,
      behaviours,
      token,
      pathValues = [],
    }: PageTableSettings,
    ...values: A
  ): Promise<PageTable<V>> {
    const table = new PageTable<V>(placeholder.game, size);
    try {
      for (let index = 0; index < pageCount; index++) {
        table.addPage(
          (await this.controls.createAndInitializeAsync<UiControlClass>(
            type,
            { token, pathValues },
            index,
            ...values,
          )) as V,
        );
      }
      if (placeholder.isDisposed) throw new OperationCanceledException();
    } catch (error) {
      table.dispose();
      throw error;
    }
    behaviours?.attachTo(table);
    placeholder.addChild(table);
    return table;
  }
}
