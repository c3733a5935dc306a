import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';

/** Makes one kind of content after one template. */
export interface IContentFactory {
  readonly contentId: string | number;
  readonly templateId: string | number;
  createAsync(model: unknown, context: unknown, token?: CancellationToken): Promise<unknown>;
}
// Unprovided: no feature makes content by its name yet.
export const IContentFactory = service<IContentFactory>('IContentFactory');
