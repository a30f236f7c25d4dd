/** Call from a web page to the app. Check `document`, `epoch` and `origin` before responding. */
export interface PageCall {
  readonly request: number;
  /** Number of the document that sent the call. */
  readonly document: number;
  /** Number that changes when a user signs in or out (see `invalidate`). */
  readonly epoch: number;
  readonly origin: string;
  /** JSON text. */
  readonly message: string;
}

export interface PageFailure {
  /** Error code of the phone; null in a browser, which gives no reason. */
  readonly code: number | null;
  readonly description: string;
}

/**
 * Documents are numbered in the order in which they are loaded. Ignore events of older documents.
 */
export interface WebPageEvents {
  onStarted(document: number): void;
  /** `url` is empty if the page doesn't belong to the exchange. */
  onCompleted(document: number, url: string): void;
  onFailed(document: number, failure: PageFailure): void;
  /** In percent. */
  onProgress(progress: number): void;
  onTitle(title: string): void;
  onCall(call: PageCall): void;
  /** Called with the URL that ends the visit (see `ThirdPartyVisit`). */
  onEnd?(url: string): void;
}

/**
 * Another provider's page, which finally leads back to the app. Only available in the native shell.
 */
export interface ThirdPartyVisit {
  /** URL that ends the visit instead of being loaded. Only its host and path are compared. */
  readonly endsAt: string;
  /**
   * User to whom the page's cookies and data belong. Other users don't get them, and they don't
   * survive a restart of the app.
   */
  readonly visitor?: string;
  /** Host whose HTTPS pages may use the camera, the microphone and files. No other page may. */
  readonly deviceHost?: string;
  /** Script that runs in each page of `deviceHost`, as soon as the page is loaded. */
  readonly script?: string;
}

/** Web page inside the app: a frame in a browser, a separate web view in the native shell. */
export interface WebPageView {
  /**
   * Displays the page in `place`, at its full size. With null the page is hidden, but continues to
   * run.
   */
  show(place: HTMLElement | null): void;
  /**
   * Allows the exchange's own pages to call the app from now on. Returns false if this shell can't
   * prevent other pages from doing the same.
   */
  attach(epoch: number): Promise<boolean>;
  load(url: string): void;
  reload(): void;
  /** Goes back within the page's own history. Returns false if there is no earlier page. */
  goBack(): Promise<boolean>;
  /**
   * Removes the page's own entries from the browser's history, where they would have no effect once
   * the page is closed.
   */
  rewind(): Promise<void>;
  /**
   * Starts a new epoch. Calls from earlier epochs get no response any more, except `exceptRequest`,
   * which has caused the change itself, such as a sign-out.
   */
  invalidate(epoch: number, exceptRequest?: number): void;
  /** Responds to a call. Without a payload, the page's callback is not called. */
  complete(request: number, payload?: string): void;
  /**
   * Notifies one of the exchange's own pages that a user has signed in or out. `revision` counts
   * these changes.
   */
  announce(revision: number): void;
  /**
   * Displays a short message of the app above the view, which would hide the app's own messages.
   */
  showMessage(message: string): void;
  close(): void;
}
