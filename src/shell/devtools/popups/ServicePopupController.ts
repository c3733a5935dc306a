import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import { Exception } from '#core/errors';
import { IConsistentKeyValueStorage } from '#core/storage/IConsistentKeyValueStorage';
import { ICheatServiceController } from '#framework/services/cheats/CheatServiceController';
import { VarnicaPaymentSettings } from '#framework/services/settings/VarnicaPaymentSettings';
import { HotKeyHandler } from '../hotKeys/HotKeyHandler';
import { IconsDemoController } from '../iconsDemo/IconsDemoController';
import { RestoreStageController } from '../RestoreStageController';
import { throwUncaught } from '../throwUncaught';
import { ConfigurationPopups } from './ConfigurationPopups';
import { IShowBlockingActionQueueManager } from './developerControllers';
import { DeveloperPopups, type ServicePopupLayoutBuilder } from './DeveloperPopups';

export class CustomAppCenterException extends Exception {}

/** Adds the rows of one setting to the service popup. It reads its value when the popup opens, and writes at once. */
abstract class ServicePopupSettingController {
  constructor(protected readonly layout: ServicePopupLayoutBuilder) {}

  abstract initializeButtons(): void;
}

class CrashAppSetting extends ServicePopupSettingController {
  initializeButtons() {
    const crash = () => throwUncaught(new CustomAppCenterException('DevBuild: Test appcenter'));
    this.layout.addText('Crash app').addButton('Crash app', crash);
  }
}

class CheatStateSourceSetting extends ServicePopupSettingController {
  private readonly cheats = inject(ICheatServiceController);

  initializeButtons() {
    this.layout
      .addText('Read cheat states from current stage')
      .addSliderCheckBox(
        this.cheats.useCurrentStageForReadingCheatStates,
        (isOn) => (this.cheats.useCurrentStageForReadingCheatStates = isOn),
      );
  }
}

class PaymentFailedSetting extends ServicePopupSettingController {
  initializeButtons() {
    this.layout
      .addText('Payment Failed')
      .addSliderCheckBox(
        VarnicaPaymentSettings.testPaymentFailedMode,
        (isOn) => (VarnicaPaymentSettings.testPaymentFailedMode = isOn),
      );
  }
}

class RestoreStageSetting extends ServicePopupSettingController {
  private readonly storage = inject(IConsistentKeyValueStorage);

  initializeButtons() {
    const { switchKey: key } = RestoreStageController;
    this.layout
      .addText('Restore Stage')
      .addSliderCheckBox(this.storage.get(Boolean, key, false), (isOn) => this.storage.set(Boolean, key, isOn));
  }
}

class ShowBaqPopupSetting extends ServicePopupSettingController {
  private readonly manager = inject(IShowBlockingActionQueueManager);

  initializeButtons() {
    this.layout.addText('Show BAQ Popup').addButton('Show', () => this.manager.showBAQPopupAsync());
  }
}

class ConfigurationsSetting extends ServicePopupSettingController {
  private readonly configurations = new ConfigurationPopups();

  initializeButtons() {
    this.layout.addText('Slot configuration').addButton('Show', () => this.configurations.showSlotAsync());
    this.layout.addText('Server configuration').addButton('Show', () => this.configurations.showServerAsync());
  }
}

class HotKeysSetting extends ServicePopupSettingController {
  private readonly popups = inject(DeveloperPopups);
  private readonly handlers = inject.all(HotKeyHandler);

  initializeButtons() {
    const showAsync = () =>
      this.popups.showAsync('Hot keys', (layout) => {
        for (const { combination, description } of this.handlers) layout.addText(`${combination}: ${description}`);
      });
    this.layout.addText('Hot keys').addButton('Show', showAsync);
  }
}

class IconsDemoSetting extends ServicePopupSettingController {
  private readonly demo = new IconsDemoController();

  initializeButtons() {
    this.layout.addText('Icons demo').addButton('Show', () => this.demo.showAsync());
  }
}

const settings = [
  CrashAppSetting,
  CheatStateSourceSetting,
  PaymentFailedSetting,
  RestoreStageSetting,
  ShowBaqPopupSetting,
  ConfigurationsSetting,
  HotKeysSetting,
  IconsDemoSetting,
];

export class ServicePopupController {
  private readonly popups = inject(DeveloperPopups);
  private readonly scope = inject(ILifetimeScope);

  showAsync() {
    return this.popups.showAsync('Service', (layout) => {
      for (const type of settings) this.scope.create(type, layout).initializeButtons();
    });
  }
}
