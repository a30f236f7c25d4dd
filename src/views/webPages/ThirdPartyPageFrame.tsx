import { useState } from 'react';
import { useStore } from 'zustand';
import { usePage } from '@/navigation';
import type { ThirdPartyVisit } from '@/platform/webPage';
import { createOncePerPage } from './createOncePerPage';
import { ThirdPartyPage } from './ThirdPartyPage';
import { WebPageFrame } from './WebPageFrame';

interface ThirdPartyPageFrameProps {
  readonly url: string;
  readonly visit: ThirdPartyVisit;
  /** See `ThirdPartyPage`. */
  readonly onLeave: (url: string | null) => void;
  readonly testId?: string;
}

/** Third-party website, such as that of a payment provider, as a full page of the app. */
export function ThirdPartyPageFrame({ url, visit, onLeave, testId }: ThirdPartyPageFrameProps) {
  const appPage = usePage();
  const [page] = useState(() =>
    createOncePerPage(appPage, () => new ThirdPartyPage(url, visit, onLeave)),
  );
  return (
    <WebPageFrame
      {...useStore(page.state)}
      page={page}
      isOnTop={appPage.isOnTop}
      testId={testId}
      onBack={() => void page.goBack()}
      onReload={page.reload}
    />
  );
}
