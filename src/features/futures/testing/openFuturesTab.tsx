import type { ComponentProps } from 'react';
import { render } from 'vitest-browser-react';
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
