import type { AppChannels, AppMessage, PageCall, PageCalls } from '@/chartPage/protocol';

export type Hearing = {
  readonly [Name in keyof AppChannels]: (message: AppChannels[Name]) => void;
};

/** As browsers write it: whoever has another origin hears nothing. */
const OWN_ORIGIN = '/';

/** Lets the app and the page in a frame call each other by name. */
export class PageBridge {
  constructor(
    private readonly frame: HTMLIFrameElement,
    private readonly hearing: Hearing,
  ) {
    addEventListener('message', this.hear);
  }

  close() {
    removeEventListener('message', this.hear);
  }

  call<Name extends keyof PageCalls>(call: Name, ...values: Parameters<PageCalls[Name]>) {
    const message: PageCall<Name> = { call, values };
    this.frame.contentWindow?.postMessage(message, OWN_ORIGIN);
  }

  private readonly hear = ({ data, origin, source }: MessageEvent<AppMessage>) => {
    if (source !== this.frame.contentWindow || origin !== location.origin) return;
    const hear = this.hearing[data.channel] as ((message: unknown) => void) | undefined;
    hear?.(data.message);
  };
}
