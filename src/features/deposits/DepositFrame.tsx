import type { ReactNode } from 'react';
import { useReloadShown } from '@/net/http';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';

/** One of the ways in: at least as high as its place, and drawn down it is loaded anew. */
export const DepositFrame = ({ children }: { readonly children: ReactNode }) => (
  <div className="flex h-full flex-col [container-type:size]">
    <PullToRefresh onRefresh={useReloadShown()}>
      <div className="flex min-h-[calc(100cqh-max(16px,var(--inset-bottom)))] flex-col gap-3 px-4 pt-3">
        {children}
      </div>
    </PullToRefresh>
  </div>
);
