import type { ComponentProps } from 'react';
import { expect } from 'vitest';
import { render } from 'vitest-browser-react';
import { futuresPrivateStream } from '@/net/streams';
import { AccountView } from '@/session';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import '@/ui-kit/Sheet/Sheet';
import '@/ui-kit/styles.css';
import { FuturesTab } from '../screens/FuturesTab';

/** The futures page as a phone shows it, with its sheets. */
export const openFuturesTab = (request: ComponentProps<typeof FuturesTab>['request'] = null) =>
  render(
    <AccountView>
      <div style={{ height: 844 }}>
        <FuturesTab request={request} />
      </div>
      <OverlayHost />
    </AccountView>,
  );

/** From then on the page hears what the user changes on another device. */
export const untilHeard = () =>
  expect.poll(() => futuresPrivateStream.connected.getState()).toBe(true);
