import { useQueryClient } from '@tanstack/react-query';
import { BadgeCheck } from 'lucide-react';
import { useEffect } from 'react';
import { copyingQueryKey } from '@/data/copying';
import { type LeaderApproval, unseenLeaderApproval } from '@/data/push';
import { dispatchDeepLink, queuePrompt } from '@/navigation';
import { isForeground, watchForeground } from '@/platform/appLifecycle';
import { currentSession, onSignedIn } from '@/session';
import { l10nTranslate } from '@/texts';
import { HtmlText } from '@/ui-kit/HtmlText/HtmlText';
import { Icon } from '@/ui-kit/Icon';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';

/**
 * Returns the approval if its user is signed in and has the app open. Otherwise it stays stored
 * until that user signs in.
 */
function dueApproval(): LeaderApproval | null {
  const approval = unseenLeaderApproval.get();
  if (!approval?.title || !approval.body || !isForeground()) return null;
  return approval.uid === currentSession().uid ? approval : null;
}

/** Reloads the copy trading data: the pages below still show the user as an applicant. */
function ApprovalText({ html }: { readonly html: string }) {
  const client = useQueryClient();
  useEffect(() => void client.invalidateQueries({ queryKey: [copyingQueryKey] }), [client]);
  return <HtmlText html={html} onLink={dispatchDeepLink} />;
}

async function showApproval() {
  const approval = dueApproval();
  if (!approval) return;
  unseenLeaderApproval.set(null);
  const wantsToLead = await openSheet<boolean>({
    title: approval.title,
    content: () => (
      <div className="flex flex-col items-center gap-4 pt-2">
        <span className="grid size-25 place-items-center rounded-full bg-accent/12 text-accent">
          <Icon icon={BadgeCheck} size={56} />
        </span>
        <div className="max-h-40 w-full overflow-y-auto text-14">
          <ApprovalText html={approval.body} />
        </div>
      </div>
    ),
    footer: (close) => (
      <TwoButtonBar
        secondary={{ label: l10nTranslate('trade_copyLater'), onClick: () => close(false) }}
        primary={{ label: l10nTranslate('trade_startLead'), onClick: () => close(true) }}
      />
    ),
  });
  if (wantsToLead) dispatchDeepLink('main/futures');
}

/**
 * Tells users once that their application as a lead trader was approved, as soon as they have the
 * app open.
 */
export function announceLeaderApproval() {
  const announceIfDue = () => {
    if (dueApproval()) void queuePrompt(showApproval);
  };
  unseenLeaderApproval.subscribe(announceIfDue);
  onSignedIn(() => void announceIfDue());
  watchForeground(announceIfDue);
}
