import type { IPageProvider } from '#app/ui/controls/IPageProvider';
import type { UiControlClass, ValuesOf } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { IInfinityUiControlFactoryResolver } from './IInfinityUiControlFactoryResolver';

export class InfinityChallengeTutorialPageProvider implements IPageProvider {
  private readonly resolver = inject(IInfinityUiControlFactoryResolver);
  private chestIcon: AbstractNode | undefined;

  setChestInfo(chestIcon: AbstractNode) {
    this.chestIcon = chestIcon;
  }
  async getPageAsync<C extends UiControlClass>(type: C, ...values: ValuesOf<C>): Promise<InstanceType<C> | undefined> {
    const factory = this.resolver.infinityUiControlFactory;
    const page = await factory.createInfinityChallengeTutorialItemAsync(Number(values[0]), this.chestIcon);
    if (Object.prototype.isPrototypeOf.call(type.prototype, page)) return page as InstanceType<C>;
    page.dispose();
    return undefined;
  }
}
