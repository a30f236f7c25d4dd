import { exchangeOrigins, originOf } from '@/platform/webPage';

/** Sender of a request: the number of the document in the web view, and its origin. */
interface RequestSender {
  readonly document: number;
  readonly origin: string;
}

/** Tracks which document the web view shows, and whether it is one of the exchange's own pages. */
export class OriginTracker {
  private document = 0;
  private hasFailed = false;
  private origin: string | null = null;

  /** Ignores late events of earlier documents. */
  started(document: number) {
    if (document <= this.document) return;
    this.document = document;
    this.hasFailed = false;
    this.origin = null;
  }

  completed(document: number, url: string) {
    if (document !== this.document || this.hasFailed) return;
    const origin = originOf(url);
    this.origin = origin !== null && exchangeOrigins().has(origin) ? origin : null;
  }

  failed(document: number) {
    if (document !== this.document) return;
    this.hasFailed = true;
    this.origin = null;
  }

  /** Called when the page is closed, so that late events can't make the document trusted again. */
  close() {
    this.started(this.document + 1);
    this.hasFailed = true;
  }

  /**
   * Returns whether the request comes from the displayed document, and this document is one of the
   * exchange's own pages.
   */
  isTrusted({ document, origin }: RequestSender): boolean {
    return this.origin !== null && document === this.document && origin === this.origin;
  }
}
