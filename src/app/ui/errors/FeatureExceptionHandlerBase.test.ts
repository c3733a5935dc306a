import { expect, test, vi } from 'vitest';
import { AppException } from '#core/errors';
import { OperationCanceledException } from '#core/tasks/CancellationToken';
import { ApiResponseConstants, ServerErrorException } from '#framework/api/pipeline/apiErrors';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { IFeaturesErrorsEventStream } from '#framework/services/eventstream/IFeaturesErrorsEventStream';
import { headlessClient } from '#test/headlessClient';
import { GenericPopup } from '../popups/system/GenericPopup';
import { exceptionHandler } from './FeatureExceptionHandlerBase';
import { IExceptionHandlerFactory } from './IExceptionHandlerFactory';
import { ToldException } from './ToldException';

const type = GameErrorsEventType.Pet;
class Plain extends exceptionHandler({ type, feature: 'Pet' }) {}
class Talkative extends exceptionHandler({ type, feature: 'Pet', showsGivenTexts: true }) {}
const lostSession = new ServerErrorException({ errorCode: ApiResponseConstants.SESSION_EXPIRED });
const common = ['SOMETHING WENT WRONG', 'Pet is currently unavailable. Please try again later.'];

test.each([
  { handler: Plain, error: new Error('broken'), reports: 1, texts: common },
  { handler: Talkative, error: new Error('broken'), reports: 1, texts: ['Oh no', 'The bowl is empty'] },
  { handler: Plain, error: new AppException('known'), reports: 0, texts: common },
  { handler: Plain, error: new OperationCanceledException(), reports: 0, texts: undefined },
  { handler: Plain, error: new AggregateError([lostSession]), reports: 1, texts: undefined },
  { handler: Plain, error: new ToldException('nothing was shown'), reports: 1, texts: undefined },
])(
  '$handler.name with $error.name: $reports reports, and the popup says $texts',
  async ({ handler, error, reports, texts }) => {
    const { scope, play, see, press, takeErrors } = await headlessClient();
    const report = vi.spyOn(scope.resolve(IFeaturesErrorsEventStream), 'logFeatureError');
    const errors = scope.resolve(IExceptionHandlerFactory).create(handler);
    const handled = errors.handleExceptionWithErrorPopupAsync(error, 'Could not feed', 'The bowl is empty', 'Oh no');
    if (texts) {
      const { nodes } = await see(GenericPopup);
      expect([nodes.title.text, nodes.message.text]).toEqual(texts);
      await press(nodes.okBtn);
    }
    await play(handled);
    expect([takeErrors().length, report.mock.calls.length]).toEqual([reports, reports]);
  },
);
