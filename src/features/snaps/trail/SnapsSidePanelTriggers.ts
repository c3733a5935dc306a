import { IScreenManager } from '#app/ui/screen/IScreenManager';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { FeatureType } from '#framework/enums/FeatureType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { OpenWidgetToasterEvent } from '../../common/sidebar/widgetMessages';
import { RebuildActivePanelEvent } from '../../common/sidePanel/ISidePanelGameController';

/** Lets the server's messages bring the trail forward, except while the player has it open as the widget's toaster. */
export class SnapsSidePanelTriggers {
  private readonly events = inject(IEventAggregator);
  private readonly features = inject(IFeaturesChecker);
  private readonly screens = inject(IScreenManager);
  private isOn = true;

  /** The side panel stands only beside landscape machines, and the first-time path takes its place. */
  get hasSidePanel(): boolean {
    return (
      this.screens.isLandscapeOrientation &&
      this.features.isEnabled(FeatureType.MachineDynamicContestPanel) &&
      !this.features.isEnabled(FeatureType.FtuePath)
    );
  }

  turnOn() {
    this.isOn = true;
  }

  turnOff() {
    this.isOn = false;
  }

  switchToSnapsSidePanel() {
    if (this.hasSidePanel) this.events.sendMessage(new RebuildActivePanelEvent(FeatureType.Raraz));
    else if (this.isOn) this.events.sendMessage(new OpenWidgetToasterEvent(SidebarWidgetType.Raraz));
  }
}
