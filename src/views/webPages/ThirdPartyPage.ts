import { createStore } from 'zustand/vanilla';
import { log } from '@/platform/log';
import {
  openWebPage,
  type PageFailure,
  type ThirdPartyVisit,
  type WebPageView,
} from '@/platform/webPage';
import { theme } from '@/ui-kit/theme';

interface Shown {
  readonly title: string;
  readonly progress: number;
  readonly failure: PageFailure | null;
}

/**
 * Third-party website inside the app, on phones only. It gets its address unchanged and nothing
 * else from the app: no token, no functions to call, no device name.
 */
export class ThirdPartyPage {
  readonly shown = createStore<Shown>(() => ({ title: '', progress: 5, failure: null }));
  private readonly view: WebPageView;

  constructor(
    address: string,
    visit: ThirdPartyVisit,
    /**
     * Called with the address to which the website has redirected, or with null if the user has
     * gone back from its first page.
     */
    private readonly onLeave: (address: string | null) => void,
  ) {
    const events = {
      onStarted: () => this.shown.setState({ failure: null }),
      onCompleted() {},
      onFailed: (_: number, failure: PageFailure) => {
        log.warning(`------>onHttpError ${failure.code}`);
        this.shown.setState({ failure, progress: 100 });
      },
      onProgress: (progress: number) => this.shown.setState({ progress: Math.max(5, progress) }),
      onTitle: (title: string) => title && this.shown.setState({ title }),
      onCall() {},
      onEnd: onLeave,
    };
    this.view = openWebPage(events, theme.getState().look === 'dark', visit);
    this.view.load(address);
  }

  readonly show = (place: HTMLElement | null) => this.view.show(place);
  readonly say = (message: string) => this.view.say(message);
  readonly close = () => this.view.close();

  readonly reload = () => {
    this.shown.setState({ failure: null });
    this.view.reload();
  };

  readonly goBack = async () => {
    if (!(await this.view.goBack())) this.onLeave(null);
  };
}
