/** What a page asks of the app. Whoever answers has checked the three that say who asks. */
export interface PageCall {
  readonly request: number;
  /** Which of the documents that the view has shown. */
  readonly document: number;
  /** The number of the user for whom it asks; `invalidate` begins the next one. */
  readonly epoch: number;
  readonly origin: string;
  /** JSON. */
  readonly message: string;
}

export interface PageFailure {
  /** As the phone numbers them; a browser tells no reason. */
  readonly code: number | null;
  readonly description: string;
}

/** Documents are numbered as they come: what is told of an older one is out of date. */
export interface WebPageEvents {
  onStarted(document: number): void;
  onCompleted(document: number, address: string): void;
  onFailed(document: number, failure: PageFailure): void;
  /** In percent. */
  onProgress(progress: number): void;
  onTitle(title: string): void;
  onCall(call: PageCall): void;
  /** It was led to where its visit ends. */
  onEnd?(address: string): void;
}

/** A page of somebody else's, which leads back to the app. Only a phone shows it. */
export interface Visit {
  /** What has its host and path isn't loaded, but ends the visit. */
  readonly endsAt: string;
  /** Nobody else gets what the page keeps of him, and his cookies go with the app. */
  readonly visitor?: string;
  /** Over https, its pages may use the camera, the microphone and files; no others may. */
  readonly deviceHost?: string;
  /** Runs in each page of that host, as soon as it is there. */
  readonly script?: string;
}

/** A page of the web inside the app: a frame in a browser, a web view of its own on a phone. */
export interface WebPageView {
  /** Puts it there, as large as the place. It goes on when nobody shows it, with null. */
  show(place: HTMLElement | null): void;
  /** Lets own pages ask, from now on. Fails where this shell can't keep others from doing the same. */
  attach(epoch: number): Promise<boolean>;
  load(address: string): void;
  reload(): void;
  /** Within the page's own history. False when it has no further page. */
  goBack(): Promise<boolean>;
  /** Takes the page's own steps out of the browser's history, where nothing would answer them later. */
  rewind(): Promise<void>;
  /** Calls of an earlier epoch get no answer any more, except the one that brought the new one about. */
  invalidate(epoch: number, exceptRequest?: number): void;
  /** Without a payload the page only learns that there is no answer. */
  complete(request: number, payload?: string): void;
  /** Tells an own page that somebody has signed in or out. */
  announce(revision: number): void;
  /** Shows a short message of the app where the view hides the app's own. */
  say(message: string): void;
  close(): void;
}
