import { type Chain, PopupPage } from './PopupPage';

declare const parlix_chat: { readonly Sdk: { openPage(url: string): Chain } };

class ParlixChatPage extends PopupPage {
  protected readonly name = 'parlix_chat';

  protected run(initText: string) {
    try {
      const url: unknown = JSON.parse(initText);
      // A "javascript:" address would run in this page, which can speak to the shell.
      if (typeof url !== 'string' || !/^https?:\/\//i.test(url)) throw new TypeError('The init data is no web address');
      parlix_chat.Sdk.openPage(url)
        .then((data) => this.post({ success: true, data }))
        .catchError((data) => this.fail(data));
    } catch (error) {
      console.error(error);
      this.fail({ message: 'Exception thrown when attempting to parse parlix chat url or open parlix chat page!' });
    }
  }

  protected override fail(data: unknown) {
    this.post({ success: false, data });
  }
}

new ParlixChatPage().start();
