import { expect, onTestFinished, test, vi } from 'vitest';
import { ExternalApiBase } from '#core/host/ExternalApiBase';
import { mapper } from '#core/records/mapper';
import { MessageAction } from '../../enums/MessageAction';
import { InAppActionChoices, InAppActionDto } from './InAppActionChoices';
import { InAppVideoUrls } from './InAppVideoUrls';
import { MessageActionUtils } from './MessageActionUtils';

test.each([
  [MessageAction.OpenLink, '#BUY', true],
  [MessageAction.OpenLink, '#buy-now', false],
  [MessageAction.OpenLink, undefined, false],
  [MessageAction.OpenMachine, '#buy', false],
  [MessageAction.TriggerRefillsOrWheelsPP, undefined, true],
  [MessageAction.OpenTokenStoreDirectly, undefined, false],
])('the action %i with %s leads to a purchase: %s', (action, actionData, isPayment) => {
  expect(MessageActionUtils.isPaymentAction({ action, actionData })).toBe(isPayment);
});

test.each([
  [false, 'a.m3u8', 'a.mp4', [true, true, true]],
  [true, 'a.m3u8', 'a.mp4', [false, false, true]],
  [false, '', 'a.MP4', [false, false, true]],
  [false, undefined, undefined, [false, false, false]],
])('a video (on a phone: %s) at %s and %s', (isNative, adaptive, regular, flags) => {
  const spy = vi.spyOn(ExternalApiBase.instance, 'isNative').mockReturnValue(isNative);
  onTestFinished(() => spy.mockRestore());
  const urls = new InAppVideoUrls(adaptive, regular);
  expect([urls.canUseAdaptivePlayer, urls.hasAdaptiveUrl, urls.hasRegularUrl]).toEqual(flags);
});

test('the bonuses of an action keep their numbers as its choices', () => {
  const { action, bonuses } = mapper.read(InAppActionDto, { action: 'Click', bonuses: { 2: { id: 9, skuUnits: [] } } });
  expect([...new InAppActionChoices(action, bonuses).choices]).toEqual([[2, { id: 9, skuUnits: [] }]]);
});
