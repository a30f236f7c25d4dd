import { originOf, ownOrigins } from '@/platform/webPage';

/** Who asks: a document of the view, and where it comes from. */
interface Asking {
  readonly document: number;
  readonly origin: string;
}

/** Knows which document stands in the view, and whether it is one of the exchange's own. */
export class OriginTracker {
  private document = 0;
  private hasFailed = false;
  private origin: string | null = null;

  /** A report of an older document comes too late. */
  started(document: number) {
    if (document <= this.document) return;
    this.document = document;
    this.hasFailed = false;
    this.origin = null;
  }

  completed(document: number, address: string) {
    if (document !== this.document || this.hasFailed) return;
    const origin = originOf(address);
    this.origin = origin !== null && ownOrigins().has(origin) ? origin : null;
  }

  failed(document: number) {
    if (document !== this.document) return;
    this.hasFailed = true;
    this.origin = null;
  }

  /** Nothing that is shown from now on is trusted. */
  close() {
    this.started(this.document + 1);
    this.hasFailed = true;
  }

  /** Whether it is the own page that is shown now. */
  isShown({ document, origin }: Asking): boolean {
    return this.origin !== null && document === this.document && origin === this.origin;
  }
}
