import { createStore } from 'zustand/vanilla';
import { anything, dictionary, optional, record, text } from '@/lib/read';
import { dispatchDeepLink } from '@/navigation';
import { log } from '@/platform/log';
import {
  canOpenInApp,
  isExchangePage,
  openWebPage,
  type PageCall,
  type PageFailure,
  type WebPageEvents,
  type WebPageView,
} from '@/platform/webPage';
import { currentSession, isSignedIn, type Session, signOutLocally, watchSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { theme } from '@/ui-kit/theme';
import { addPageContext } from './addPageContext';
import { encodeReply, isCallbackName } from './encodeReply';
import { ImageAssembler } from './ImageAssembler';
import { OriginTracker } from './OriginTracker';
import { pageRequestHandlers, type RequestingPage } from './pageRequestHandlers';

const readMessage = record({
  method: text,
  params: (value: unknown) => {
    try {
      return dictionary(anything)(value);
    } catch {
      return {};
    }
  },
  callback: optional(anything),
});

interface WebPageState {
  readonly title: string;
  readonly progress: number;
  readonly failure: PageFailure | null;
  /** Whether the page is displayed but can't send requests to the app. */
  readonly lacksBridge: boolean;
  /** Whether the app is still preparing to receive requests from the page. */
  readonly isAttaching: boolean;
}

/** Page of the app that contains the web page. */
interface AppPage {
  readonly close: () => void;
  readonly waitUntilOnTop: () => Promise<void>;
}

/**
 * Returns whether both sessions are the same sign-in. A new token counts as a change of user, as
 * the web page still has the old one.
 */
const isSameSignIn = (one: Session, other: Session) =>
  one.uid === other.uid &&
  one.token === other.token &&
  one.sessionGeneration === other.sessionGeneration &&
  one.credentialGeneration === other.credentialGeneration;

/**
 * Web page inside the app, and the requests that it can send to the app. Only the exchange's own
 * pages get responses, and only for the user who is signed in at the moment. It stays loaded while
 * React remounts the page of the app that shows it, until that page is closed.
 */
export class WebPage {
  readonly state = createStore<WebPageState>(() => ({
    title: '',
    progress: 5,
    failure: null,
    lacksBridge: false,
    isAttaching: false,
  }));
  private readonly view: WebPageView;
  private readonly tracker = new OriginTracker();
  private readonly images = new ImageAssembler();
  private readonly stopWatching: () => void;
  /** Raised when the user changes. Requests from earlier epochs get no response. */
  private epoch = 0;
  /**
   * Counts changes of the user since the page was opened. A sign-out that the page requests must
   * contain the current value.
   */
  private revision = 0;
  private needsReload = false;
  private signOutRequest: number | undefined;
  private isClosed = false;

  constructor(
    url: string,
    title: string,
    private readonly appPage: AppPage,
  ) {
    this.state.setState({ title });
    const events: WebPageEvents = {
      onStarted: (document) => {
        log.debug('[WebView] page started');
        this.tracker.started(document);
        this.images.clear();
        this.state.setState({ failure: null });
      },
      onCompleted: (document, url) => this.tracker.completed(document, url),
      onFailed: (document, failure) => {
        log.warning(`[WebView] onWebResourceError code=${failure.code}`);
        this.tracker.failed(document);
        this.state.setState({ failure, progress: 100 });
      },
      onProgress: (progress) => this.onProgress(progress),
      onTitle: (next) => next && this.state.setState({ title: next }),
      onCall: (call) => void this.respond(call),
    };
    this.view = openWebPage(events, theme.getState().colourScheme === 'dark');
    this.stopWatching = watchSession((session, previous) => {
      if (!isSameSignIn(session, previous)) this.onUserChange(session, previous);
    });
    void this.attach().then(() => this.isClosed || this.view.load(addPageContext(url)));
  }

  show(container: HTMLElement | null) {
    if (!this.isClosed) this.view.show(container);
  }

  /** Shows a message that the native web view would otherwise cover. */
  showMessage(message: string) {
    this.view.showMessage(message);
  }

  async goBack() {
    if (!(await this.view.goBack())) this.appPage.close();
  }

  async reload() {
    const { isAttaching, lacksBridge } = this.state.getState();
    if (isAttaching) return;
    if (lacksBridge) {
      this.beginEpoch();
      await this.attach();
    }
    if (this.isClosed) return;
    this.state.setState({ failure: null });
    this.view.reload();
  }

  close() {
    this.isClosed = true;
    this.stopWatching();
    this.tracker.close();
    this.images.clear();
    this.view.close();
  }

  private async attach() {
    this.state.setState({ isAttaching: true });
    const isAttached = await this.view.attach(this.epoch);
    this.state.setState({ isAttaching: false, lacksBridge: !isAttached });
  }

  private beginEpoch(exceptRequest?: number) {
    this.epoch += 1;
    this.images.clear();
    this.view.invalidate(this.epoch, exceptRequest);
  }

  /**
   * Cancels the pending requests of the previous user. Reloads the page if another user has signed
   * in, but not after a sign-out.
   */
  private onUserChange(session: Session, previous: Session) {
    this.beginEpoch(isSignedIn(session) ? undefined : this.signOutRequest);
    this.needsReload = isSignedIn(session) && session.uid !== previous.uid;
    this.revision += 1;
    this.notifyPage();
  }

  private notifyPage() {
    this.view.announce(this.revision);
    if (!this.needsReload) return;
    this.needsReload = false;
    void this.reload();
  }

  private onProgress(progress: number) {
    this.state.setState({ progress: Math.max(5, progress) });
    if (progress < 100) return;
    log.debug('[WebView] page finished');
    // A page that was still loading may have missed the change of user.
    if (this.revision > 0) this.notifyPage();
  }

  private load(url: string) {
    if (canOpenInApp(url)) this.view.load(isExchangePage(url) ? addPageContext(url) : url);
    else dispatchDeepLink(url);
  }

  private async respond(call: PageCall) {
    const session = currentSession();
    const isTrusted = () =>
      !this.isClosed &&
      call.epoch === this.epoch &&
      this.tracker.isTrusted(call) &&
      isSameSignIn(session, currentSession());
    // Requests of a covered page wait until it is visible again.
    await this.appPage.waitUntilOnTop();
    const payload = await this.payloadFor(call, isTrusted).catch(() => {
      log.debug('Handling the request of a web page failed');
      return undefined;
    });
    if (!this.isClosed) this.view.complete(call.request, payload);
  }

  private async payloadFor(call: PageCall, isTrusted: () => boolean) {
    if (!isTrusted()) return undefined;
    const { method, params, callback } = readMessage(JSON.parse(call.message));
    if (method === 'logoutNativeSession') return this.signOut(call, params, callback);
    const handle = Object.hasOwn(pageRequestHandlers, method)
      ? pageRequestHandlers[method]
      : undefined;
    const page: RequestingPage = {
      document: call.document,
      revision: this.revision,
      images: this.images,
      isTrusted,
      setTitle: (title) => this.state.setState({ title }),
      load: (url) => this.load(url),
      close: () => void this.view.rewind().then(this.appPage.close),
    };
    const result = await handle?.(page, params);
    if (!result || !isCallbackName(callback)) return undefined;
    await this.appPage.waitUntilOnTop();
    return isTrusted() ? encodeReply(callback, result) : undefined;
  }

  /**
   * Signs the user out. This is the only request that gets a response although the user has
   * changed: the page has to learn that the sign-out worked.
   */
  private async signOut(call: PageCall, params: Record<string, unknown>, callback: unknown) {
    const session = currentSession();
    if (params.sessionRevision !== this.revision || !isCallbackName(callback)) return undefined;
    if (!isSignedIn(session)) return undefined;
    this.signOutRequest = call.request;
    const persisted = await signOutLocally(session).finally(() => {
      this.signOutRequest = undefined;
    });
    if (isSignedIn(currentSession()) || !this.tracker.isTrusted(call)) return undefined;
    if (!persisted) showToast(l10nTranslate('webPages_signOutNotKept'), 'warning');
    return encodeReply(callback, { success: true, persisted, sessionRevision: this.revision });
  }
}
