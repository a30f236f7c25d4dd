/*
 * Opens somebody else's page once for the page of the app that it stands on, and wires its store
 * and actions into the shared frame. Title, progress and failure come from that store, so a change
 * of them redraws the frame.
 */
import { useState } from 'react';
import { useStore } from 'zustand';
import { usePage } from '@/navigation';
import type { Visit } from '@/platform/webPage';
import { keepWithPage } from './keepWithPage';
import { VisitedPage } from './VisitedPage';
import { WebPageFrame } from './WebPageFrame';

interface VisitFrameProps {
  readonly url: string;
  readonly visit: Visit;
  readonly onLeave: (address: string | null) => void;
  readonly testId?: string;
}

/** A page of somebody else's, as large as the page that it stands on. */
export function VisitFrame({ url, visit, onLeave, testId }: VisitFrameProps) {
  const standing = usePage();
  // The initializer runs on mount only: a later change of `url`, `visit` or `onLeave` doesn't
  // reach the page already opened.
  const [page] = useState(() => keepWithPage(standing, () => new VisitedPage(url, visit, onLeave)));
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
