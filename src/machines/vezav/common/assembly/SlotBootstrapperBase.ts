import { inject } from '#core/di/inject';
import { InGameBonusComponent } from '../../../framework/components/bonus/InGameBonusComponent';
import { FreeSpinsStartPopupComponent } from '../../../framework/components/popups/FreeSpinsStartPopupComponent';
import { accessorComponents } from '../../../framework/core/components/accessors';
import { ISlotBootstrapper, type ISlotComponentsInstaller } from '../../../framework/core/components/SlotBootstrapper';
import { NoOpEnvironmentComponent } from '../../../framework/core/components/stateMachineComponents';
import {
  CenteredSceneEnvironmentComponent,
  FeatureAnchorComponent,
  SpinResultTailComponent,
} from '../../../framework/core/components/workComponents';
import { MaasModuleComponent } from '../../../framework/net/maas/MaasModuleComponent';
import { FooterEventsComponent } from '../../../framework/screen/footer/FooterEventsComponent';
import { FreeSpinsFooterController } from '../../../framework/screen/footer/FreeSpinsFooterController';
import { AspectRatioScaleComponent } from '../../../framework/screen/scene/AspectRatioScaleComponent';
import { SpinController } from '../../../framework/screen/spin/SpinController';
import { TouchAreaComponent } from '../../../framework/screen/touch/TouchAreaComponent';

/** Puts the default list. A machine's bootstrapper calls its base first and then edits the list. */
export class SlotBootstrapperBase implements ISlotComponentsInstaller {
  protected readonly bootstrapper = inject(ISlotBootstrapper);

  addComponentsInternal() {
    this.bootstrapper.addComponents(
      ...accessorComponents,
      NoOpEnvironmentComponent,
      CenteredSceneEnvironmentComponent,
      MaasModuleComponent,
      SpinController,
      FooterEventsComponent,
      FreeSpinsFooterController,
      FeatureAnchorComponent,
      AspectRatioScaleComponent,
      FreeSpinsStartPopupComponent,
      TouchAreaComponent,
      InGameBonusComponent,
      SpinResultTailComponent,
    );
  }
}
