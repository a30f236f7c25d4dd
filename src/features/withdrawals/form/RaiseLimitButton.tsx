/*
 * Offers ways to a higher withdrawal limit and leads to the screen for the chosen one. The button
 * appears only if the limit is finite and at least one way may be open. A press loads the next
 * level if there is one, builds the options, lets the user choose in a sheet and navigates.
 * Afterwards the identity and limit queries are invalidated, so that the form picks up a raised
 * limit.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { CircleArrowUp } from 'lucide-react';
import { hasPassedIdentity, identityRecordsQuery } from '@/data/identity';
import { fetchNextLevel } from '@/data/membership';
import { type Allowance, withdrawalLimitQueryFilters } from '@/data/withdrawals';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { push } from '@/navigation';
import { currentSession, isCurrentSession } from '@/session';
import { l10nTranslate, useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { showToast } from '@/ui-kit/Toast/showToast';

interface RaiseOption {
  /**
   * Serves as navigation target and as React key in the sheet, so no two options may share a path.
   */
  readonly path: '/kycHome' | '/userMyVipLevelScreen';
  readonly title: string;
  readonly content: string;
}

const formatLimit = (amount: string | null) =>
  formatDecimal(amount, undefined, { trimZeros: true });

const identityOption = ({ kycRewardWithdrawalQuota }: Allowance): RaiseOption => ({
  path: '/kycHome',
  title: l10nTranslate('assets_withdrawIncreaseLimitKycTitle'),
  content: l10nTranslate('assets_withdrawIncreaseLimitKycContent', {
    kycAmount: formatLimit(kycRewardWithdrawalQuota),
  }),
});

const levelOption = (level: { levelName: string; withdrawAmount: string | null }): RaiseOption => ({
  path: '/userMyVipLevelScreen',
  title: l10nTranslate('assets_withdrawIncreaseLimitVipLevelTitle', { nextLevel: level.levelName }),
  content: l10nTranslate('assets_withdrawIncreaseLimitVipLevelContent', {
    nextLevelAmount: formatLimit(level.withdrawAmount),
  }),
});

const chooseRaiseOption = (options: readonly RaiseOption[]) =>
  openSheet<RaiseOption>({
    title: l10nTranslate('assets_withdrawIncreaseLimitTitle'),
    // Tapping a row closes the sheet with that option. The caller has to expect no option when the
    // sheet is dismissed.
    content: (close) => (
      <div className="space-y-3 pb-2">
        <p className="text-12 text-secondary">
          {l10nTranslate('assets_withdrawIncreaseLimitTips')}
        </p>
        {options.map((option) => (
          <div key={option.path} className="overflow-clip rounded-xl bg-fill">
            <ListRow
              title={option.title}
              description={option.content}
              onClick={() => close(option)}
              className="px-3"
            />
          </div>
        ))}
      </div>
    ),
  });

/**
 * Shows how to raise the withdrawal limit: by verifying the user's identity, or by reaching the
 * next membership level.
 */
export function RaiseLimitButton({ allowance }: { readonly allowance: Allowance }) {
  const t = useText();
  const client = useQueryClient();
  const { data: records = [], isPending } = useQuery(identityRecordsQuery);
  const hasPassed = hasPassedIdentity(records);
  // `isPending` keeps "not loaded yet" apart from "not verified". At the highest level the button
  // therefore stays hidden until the records arrive, and appears then only if identity hasn't been
  // passed. Below the highest level it doesn't wait for them.
  const hasOption = !allowance.maxVipLevel || !(hasPassed || isPending);
  if (allowance.unlimitedUseAmount || !hasOption) return null;

  async function showOptions() {
    const session = currentSession();
    // `null` means the highest level is reached and nothing was fetched; `undefined` marks a
    // failed request. The message for an empty list depends on this difference.
    const level = allowance.maxVipLevel
      ? null
      : await blockPageWhile(fetchNextLevel(client).catch(() => undefined));
    if (!isCurrentSession(session)) return;
    // A next level without a withdrawal amount above zero is left out, as it would promise
    // nothing.
    const options = [
      ...(hasPassed ? [] : [identityOption(allowance)]),
      ...(level && toDecimalOrZero(level.withdrawAmount).gt(0) ? [levelOption(level)] : []),
    ];
    if (options.length === 0) {
      return showToast(t(level === undefined ? 'common_networkError' : 'common_noData'), 'warning');
    }
    const option = await chooseRaiseOption(options);
    if (option) await push(option.path);
    // Runs after a dismissed sheet too, and isn't awaited.
    for (const { queryKey } of [identityRecordsQuery, ...withdrawalLimitQueryFilters]) {
      void client.invalidateQueries({ queryKey });
    }
  }
  return (
    <IconButton
      icon={CircleArrowUp}
      size="small"
      label={t('assets_withdrawIncreaseLimitTitle')}
      onClick={showOptions}
      className="-mx-1 text-accent"
    />
  );
}
