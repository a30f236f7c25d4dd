import { createStore } from 'zustand/vanilla';
import { log } from '@/platform/log';
import {
  openWebPage,
  type PageFailure,
  type ThirdPartyVisit,
  type WebPageView,
} from '@/platform/webPage';
import { theme } from '@/ui-kit/theme';

/** In percent, so that the progress bar is visible from the start. */
const MIN_PROGRESS = 5;

interface PageState {
  readonly title: string;
  readonly progress: number;
  readonly failure: PageFailure | null;
}

/**
 * Third-party website inside the app, on phones only. The app loads its URL unchanged and passes
 * nothing else to it: no token, no functions to call, no device name.
 */
export class ThirdPartyPage {
  readonly state = createStore<PageState>(() => ({
    title: '',
    progress: MIN_PROGRESS,
    failure: null,
  }));
  private readonly view: WebPageView;

  constructor(
    url: string,
    visit: ThirdPartyVisit,
    /**
     * Called with the URL to which the website has redirected, or with null if the user has gone
     * back from its first page.
     */
    private readonly onLeave: (url: string | null) => void,
  ) {
    const events = {
      onStarted: () => this.state.setState({ failure: null }),
      onCompleted() {},
      onFailed: (_: number, failure: PageFailure) => {
        log.warning(`------>onHttpError ${failure.code}`);
        this.state.setState({ failure, progress: 100 });
      },
      onProgress: (progress: number) =>
        this.state.setState({ progress: Math.max(MIN_PROGRESS, progress) }),
      onTitle: (title: string) => title && this.state.setState({ title }),
      onCall() {},
      onEnd: onLeave,
    };
    this.view = openWebPage(events, theme.getState().colourScheme === 'dark', visit);
    this.view.load(url);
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
