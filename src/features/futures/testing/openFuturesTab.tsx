import type { ComponentProps } from 'react';
import { expect } from 'vitest';
import { render } from 'vitest-browser-react';
import { futuresPrivateStream } from '@/net/streams';
import { SessionBoundary } from '@/session';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
// Loaded in advance, so that sheets open without delay.
import '@/ui-kit/Sheet/Sheet';
import '@/ui-kit/styles.css';
import { FuturesTab } from '../screens/FuturesTab';

/** Renders the futures page and its sheets at the height of a phone. */
export const openFuturesTab = (request: ComponentProps<typeof FuturesTab>['request'] = null) =>
  render(
    <SessionBoundary>
      <div style={{ height: 844 }}>
        <FuturesTab request={request} />
      </div>
      <OverlayHost />
    </SessionBoundary>,
  );

/**
 * Resolves when the private stream is connected. From then on, the page receives changes from other
 * devices.
 */
export const untilStreamConnected = () =>
  expect.poll(() => futuresPrivateStream.connected.getState()).toBe(true);
