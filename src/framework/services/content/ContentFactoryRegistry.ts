import { inject } from '#core/di/inject';
import { KeyNotFoundException } from '#core/errors';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IContentFactory } from './IContentFactory';

type Id = IContentFactory['contentId'];

export class ContentFactoryRegistry {
  private readonly factories = new Map<Id, Map<Id, IContentFactory>>();

  constructor() {
    for (const factory of inject.all(IContentFactory)) {
      const byTemplate = this.factories.get(factory.contentId) ?? new Map<Id, IContentFactory>();
      if (!byTemplate.has(factory.templateId)) byTemplate.set(factory.templateId, factory);
      this.factories.set(factory.contentId, byTemplate);
    }
  }

  /** Asks the first factory that was registered for the pair; throws at once when there is none. */
  createAsync(
    model: unknown,
    context: unknown,
    contentId: Id,
    templateId: Id,
    token?: CancellationToken,
  ): Promise<unknown> {
    const factory = this.factories.get(contentId)?.get(templateId);
    if (!factory) throw new KeyNotFoundException(`No factory for content ${contentId} with template ${templateId}`);
    return factory.createAsync(model, context, token);
  }
}
export { ContentFactoryRegistry as IContentFactoryRegistry };
