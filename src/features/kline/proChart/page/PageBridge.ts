import type { AppChannels, AppMessage, PageCall, PageCalls } from '@/chartPage/protocol';

export type ChannelHandlers = {
  readonly [Name in keyof AppChannels]: (message: AppChannels[Name]) => void;
};

/** Target of `postMessage`: pages of other origins don't receive the messages. */
const OWN_ORIGIN = '/';

/** Lets the app and the page in an iframe call each other's functions by name. */
export class PageBridge {
  constructor(
    private readonly frame: HTMLIFrameElement,
    private readonly hearing: ChannelHandlers,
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
