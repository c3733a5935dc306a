import { ui } from '#app/ui/controls/ui';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { guardAsync } from '#core/tasks/tasks';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { WidgetState } from '#framework/enums/WidgetState';
import { PowerPlayPaymentPageShowEvent } from '#machines/framework/screen/stage/stageMessages';
import { widgetController } from '../common/sidebar/WidgetControllerBase';
import { WidgetUiControlBase } from '../common/sidebar/WidgetUiControlBase';
import { powerPlayWidget } from './PowerPlay.scene';
import { IPowerPlayService } from './PowerPlayService';
import { PowerPlayFeatureReadyController, PowerPlayUpdateWidgetStateEvent } from './powerPlayServices';

export class PowerPlayWidgetUiControl extends ui(WidgetUiControlBase, powerPlayWidget) {}

/** Beside the machines for which packages of spins are sold. A press opens their page. */
export class PowerPlayWidgetController extends widgetController({ view: PowerPlayWidgetUiControl }) {
  override readonly handle = handles(
    this,
    on(PowerPlayUpdateWidgetStateEvent, this.updateStateAsync, 'Failed to activate/remove widget'),
  );
  private readonly service = inject(IPowerPlayService);
  private readonly gate = inject(PowerPlayFeatureReadyController);
  private isWaitingForAssets = false;

  private get machineId() {
    return this.widgetParams.gameSubType.gameSubTypeId;
  }

  protected override async onInitializeInternalAsync() {
    const name = SidebarWidgetType[this.supportedWidget];
    await guardAsync(this, `Error while loading ${name} widget content`, () => this.buildWidgetAsync());
  }

  private async buildWidgetAsync() {
    if (!this.isEnabled || !(await this.service.isMachineIdInPaymentPageAsync(this.machineId))) return;
    this.widgetEventStream.widgetInfo('Initializing power play widget on OnInitializeInternalAsync');
    if (!this.gate.isFeatureAssetsReady && !this.isWaitingForAssets) {
      this.isWaitingForAssets = true;
      this.gate.hurry();
      await this.gate.whenReadyAsync(this.disposeToken);
      this.isWaitingForAssets = false;
    }
    if (!this.gate.isFeatureAssetsReady) return;
    await this.initializeUiAsync();
    this.showPackage();
    await this.enterSidebarAsync();
  }

  protected override onWidgetClicked() {
    this.events.sendMessage(new PowerPlayPaymentPageShowEvent(this.machineId));
    return this.widgetEventStream.widgetAction('clicked');
  }

  private async updateStateAsync() {
    if (!this.widgetUiControl) return;
    if (!this.gate.isFeatureEnabled) return this.removeWidgetAsync();
    this.setWidgetState(WidgetState.Active);
    this.showPackage();
  }

  private showPackage() {
    if (this.service.isPowerPlayActiveOnMachine(this.machineId)) this.view.offer_Active();
    else this.view.offer_Buy();
  }
}
