import { createStore } from 'zustand/vanilla';
import { log } from '@/platform/log';
import { openWebPage, type PageFailure, type Visit, type WebPageView } from '@/platform/webPage';
import { theme } from '@/ui-kit/theme';

interface Shown {
  readonly title: string;
  readonly progress: number;
  readonly failure: PageFailure | null;
}

/**
 * A page of somebody else's inside the app, on a phone. It gets its address as it is, and nothing else
 * of the app: no token, no calls, no name of the device.
 */
export class VisitedPage {
  readonly shown = createStore<Shown>(() => ({ title: '', progress: 5, failure: null }));
  private readonly view: WebPageView;

  constructor(
    address: string,
    visit: Visit,
    /** With the address that it has led back to; null when the user has gone back from its first page. */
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
