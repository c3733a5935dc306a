import { errorsEventStream } from '#app/ui/errors/errorsEventStream';
import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { AppException } from '#core/errors';
import { isCanceled } from '#core/tasks/CancellationToken';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

/** Reports what went wrong in crafting without the player having to know. Expected failures are left out. */
export class CraftingErrorsEventStream extends errorsEventStream(GameErrorsEventType.CraftingSubstage) {
  override logToEventStream(textOrError: unknown, error?: unknown) {
    const cause = typeof textOrError === 'string' ? error : textOrError;
    if (cause instanceof AppException || isCanceled(cause)) return;
    super.logToEventStream(textOrError as string, error);
  }
}
export { CraftingErrorsEventStream as ICraftingErrorsEventStream };

export class CraftingExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.CraftingSubstage,
  feature: 'The kitchen',
}) {}
