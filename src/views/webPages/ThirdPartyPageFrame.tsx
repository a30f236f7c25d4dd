import { useState } from 'react';
import { useStore } from 'zustand';
import { usePage } from '@/navigation';
import type { ThirdPartyVisit } from '@/platform/webPage';
import { createOncePerPage } from './createOncePerPage';
import { ThirdPartyPage } from './ThirdPartyPage';
import { WebPageFrame } from './WebPageFrame';

interface VisitFrameProps {
  readonly url: string;
  readonly visit: ThirdPartyVisit;
  readonly onLeave: (address: string | null) => void;
  readonly testId?: string;
}

/** Third-party website, such as that of a payment provider, as a full page of the app. */
export function ThirdPartyPageFrame({ url, visit, onLeave, testId }: VisitFrameProps) {
  const standing = usePage();
  const [page] = useState(() =>
    createOncePerPage(standing, () => new ThirdPartyPage(url, visit, onLeave)),
  );
  return (
    <WebPageFrame
      {...useStore(page.shown)}
      page={page}
      isOnTop={standing.isOnTop}
      testId={testId}
      onBack={() => void page.goBack()}
      onReload={page.reload}
    />
  );
}
