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
    private readonly handlers: ChannelHandlers,
  ) {
    addEventListener('message', this.onMessage);
  }

  close() {
    removeEventListener('message', this.onMessage);
  }

  call<Name extends keyof PageCalls>(call: Name, ...values: Parameters<PageCalls[Name]>) {
    const message: PageCall<Name> = { call, values };
    this.frame.contentWindow?.postMessage(message, OWN_ORIGIN);
  }

  private readonly onMessage = ({ data, origin, source }: MessageEvent<AppMessage>) => {
    if (source !== this.frame.contentWindow || origin !== location.origin) return;
    const handler = this.handlers[data.channel] as ((message: unknown) => void) | undefined;
    handler?.(data.message);
  };
}
