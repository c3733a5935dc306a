import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { MachineSkuBenefitInfo } from '#framework/api/payments/machineBenefits';
import { ILoadImageHelper } from '#framework/assets/images/ILoadImageHelper';
import type { IOfferWidgetFactory } from '../common/personalOffers/offerSources';

type Spins = MachineSkuBenefitInfo & { readonly spinAmount?: number };

/** Draws the first package of spins that a personal offer holds. The widget ends with its holder. */
export class MachineOfferWidgetFactory implements IOfferWidgetFactory<Spins> {
  private readonly scope = inject(ILifetimeScope);
  private readonly controls = inject(IUiControlFactory);

  async createAsync([spins]: readonly Spins[], parent: ContainerNode, token: CancellationToken) {
    if (!spins) return;
    const { MachineOfferWidgetUiControl } = await import('./machineOfferViews');
    const widget = await this.controls.createAndInitializeAsync(MachineOfferWidgetUiControl, { parent, token });
    widget.setSpins(spins.spinAmount ?? 0);
    const images = this.scope.resolve(ILoadImageHelper);
    widget.disposing.add(images.dispose, images);
    const address = spins.benefitWidgetUrl ?? spins.benefitIconUrl;
    if (address) await images.loadImageAsync(widget.nodes.imageContainer, address, token);
  }
}
