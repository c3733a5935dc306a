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
import { AnticipatorsEnvironmentComponent } from '../../../framework/reels/components/AnticipatorsEnvironmentComponent';
import { IconEnumeratorReelsComponent } from '../../../framework/reels/components/IconEnumeratorReelsComponent';
import { IconModelComponent } from '../../../framework/reels/components/IconModelComponent';
import { RandomIconsComponent } from '../../../framework/reels/components/RandomIconsComponent';
import { ReelEngineComponentBase } from '../../../framework/reels/components/ReelEngineComponentBase';
import { ReelSoundModelsComponent } from '../../../framework/reels/components/ReelSoundModelsComponent';
import { FooterEventsComponent } from '../../../framework/screen/footer/FooterEventsComponent';
import { FreeSpinsFooterController } from '../../../framework/screen/footer/FreeSpinsFooterController';
import { AspectRatioScaleComponent } from '../../../framework/screen/scene/AspectRatioScaleComponent';
import { SpinController } from '../../../framework/screen/spin/SpinController';
import { TouchAreaComponent } from '../../../framework/screen/touch/TouchAreaComponent';
import { LinesEnvironmentComponent } from '../../../framework/wins/lines/LinesEnvironmentComponent';
import { ActionPlanComponent } from '../../../framework/wins/plans/ActionPlanComponent';
import { WinMessageComponent } from '../../../framework/wins/spins/WinMessageComponent';
import { WildActivatorComponent } from '../../../framework/wins/wilds/WildActivatorComponent';

/** Puts the default list. A machine's bootstrapper calls its base first and then edits the list. */
export class SlotBootstrapperBase implements ISlotComponentsInstaller {
  protected readonly bootstrapper = inject(ISlotBootstrapper);

  addComponentsInternal() {
    this.bootstrapper.addComponents(
      ...accessorComponents,
      NoOpEnvironmentComponent,
      CenteredSceneEnvironmentComponent,
      IconModelComponent,
      LinesEnvironmentComponent,
      ReelEngineComponentBase,
      IconEnumeratorReelsComponent,
      AnticipatorsEnvironmentComponent,
      ReelSoundModelsComponent,
      WildActivatorComponent,
      ActionPlanComponent,
      MaasModuleComponent,
      SpinController,
      FooterEventsComponent,
      FreeSpinsFooterController,
      WinMessageComponent,
      FeatureAnchorComponent,
      AspectRatioScaleComponent,
      FreeSpinsStartPopupComponent,
      TouchAreaComponent,
      InGameBonusComponent,
      RandomIconsComponent,
      SpinResultTailComponent,
    );
  }

  /** Makes the two edits with which most machines begin, and returns the list. */
  protected withCommonEdits() {
    return this.bootstrapper
      .removeComponent(WildActivatorComponent)
      .moveBefore(FreeSpinsFooterController, FooterEventsComponent);
  }
}
