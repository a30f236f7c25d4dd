import { createStore } from 'zustand/vanilla';
import { log } from '@/platform/log';
import {
  openWebPage,
  type PageFailure,
  type ThirdPartyVisit,
  type WebPageView,
} from '@/platform/webPage';
import { theme } from '@/ui-kit/theme';

interface PageState {
  readonly title: string;
  readonly progress: number;
  readonly failure: PageFailure | null;
}

/**
 * Third-party website inside the app, on phones only. It gets its address unchanged and nothing
 * else from the app: no token, no functions to call, no device name.
 */
export class ThirdPartyPage {
  readonly state = createStore<PageState>(() => ({ title: '', progress: 5, failure: null }));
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
      onStarted: () => this.state.setState({ failure: null }),
      onCompleted() {},
      onFailed: (_: number, failure: PageFailure) => {
        log.warning(`------>onHttpError ${failure.code}`);
        this.state.setState({ failure, progress: 100 });
      },
      onProgress: (progress: number) => this.state.setState({ progress: Math.max(5, progress) }),
      onTitle: (title: string) => title && this.state.setState({ title }),
      onCall() {},
      onEnd: onLeave,
    };
    this.view = openWebPage(events, theme.getState().look === 'dark', visit);
    this.view.load(address);
  }

  readonly show = (container: HTMLElement | null) => this.view.show(container);
  readonly showMessage = (message: string) => this.view.showMessage(message);
  readonly close = () => this.view.close();

  readonly reload = () => {
    this.state.setState({ failure: null });
    this.view.reload();
  };

  readonly goBack = async () => {
    if (!(await this.view.goBack())) this.onLeave(null);
  };
}
