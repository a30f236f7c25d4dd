import type { ReactNode } from 'react';
import { useReloadVisibleData } from '@/net/http';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';

/**
 * Frame for a tab of the deposit page, with pull to refresh. Its content fills at least the whole
 * tab, so that the share button is at the bottom.
 */
export const DepositFrame = ({ children }: { readonly children: ReactNode }) => (
  <div className="flex h-full flex-col [container-type:size]">
    <PullToRefresh onRefresh={useReloadVisibleData()}>
      <div className="flex min-h-[calc(100cqh-max(16px,var(--inset-bottom)))] flex-col gap-3 px-4 pt-3">
        {children}
      </div>
    </PullToRefresh>
  </div>
);
