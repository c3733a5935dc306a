import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IPetDynamicAssetsProvider } from '../art/PetDynamicAssetsProvider';
import { BubbleChatTriggerType, PetBubbleChatType } from '../data/petEnums';
import { type BubbleChatCondition, BubbleChatItemModel, BubbleChatMessagePicker } from './bubbleChatModels';

const conditions = new Map<BubbleChatTriggerType, BubbleChatCondition>([
  [BubbleChatTriggerType.TreatsLimitReached, (progress) => !!progress?.treatsLimitReached],
]);
const always: BubbleChatCondition = () => true;

/** Knows what the pet may say, by the place where it speaks. */
export class PetBubbleChatDataProvider {
  private readonly assets = inject(IPetDynamicAssetsProvider);

  /** The most important come first. */
  async getBubbleChatItemsAsync(
    type: PetBubbleChatType,
    token?: CancellationToken,
  ): Promise<readonly BubbleChatMessagePicker[]> {
    const name = type === PetBubbleChatType.Toaster ? 'Config_ToasterBubbleChat' : 'Config_BubbleChat';
    const { items } = await this.assets.getBubbleChatConfigAsync(name, token);
    return items
      .map((item) => new BubbleChatItemModel(item))
      .filter(({ messages }) => messages.length > 0)
      .toSorted((one, other) => other.priority - one.priority)
      .map((item) => new BubbleChatMessagePicker(conditions.get(item.triggerType) ?? always, item));
  }
}
export { PetBubbleChatDataProvider as IPetBubbleChatDataProvider };
