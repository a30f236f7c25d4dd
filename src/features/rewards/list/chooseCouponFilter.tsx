/*
 * Opens a sheet for narrowing the coupon list by type and status, and hands the chosen filter to
 * the caller. The form keeps a draft: taps change only its chips, until the confirm button passes
 * the draft to `close`. An empty type and an empty list of statuses mean no restriction, and these
 * are what the "all" chips set.
 */
import { useState } from 'react';
import type { CouponStatus } from '@/lib/rewards';
import { l10nTranslate, useText } from '@/texts';
import { Chip } from '@/ui-kit/Chip/Chip';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { KIND_TEXTS, STATUS_DISPLAYS } from '../couponTexts';
import { type CouponFilter, NO_COUPON_FILTER } from '../queries';

/**
 * `KIND_TEXTS` names more types than these two. Coupons of the others are reached by choosing
 * "all".
 */
const TYPES = ['COUPON_TRIAL_FUNDS', 'COUPON_DEDUCTION'];
/**
 * In the order of the chips. `expired` and `pendingReceive` have no chip, so they can't be asked
 * for by themselves; with no status chosen, the request isn't restricted by status.
 */
const STATUSES: readonly CouponStatus[] = [
  'init',
  'activated',
  'inUse',
  'used',
  'disabled',
  'recycled',
  'recycling',
];

/**
 * Lets the user choose one type of coupon, and any number of statuses. The exchange can't filter by
 * several types.
 */
export const chooseCouponFilter = (currentFilter: CouponFilter) =>
  openSheet<CouponFilter>({
    title: l10nTranslate('growth_couponFilter'),
    // `close` serves as `onChoose`: its argument becomes the result of the sheet.
    content: (close) => <FilterForm initialFilter={currentFilter} onChoose={close} />,
  });

interface FilterFormProps {
  /**
   * Only the starting point of the draft; later changes of this prop have no effect on the form.
   */
  readonly initialFilter: CouponFilter;
  readonly onChoose: (filter: CouponFilter) => void;
}

function FilterForm({ initialFilter, onChoose }: FilterFormProps) {
  const t = useText();
  // The setter replaces the whole object and doesn't merge, so each handler has to pass on the
  // field that it doesn't change.
  const [{ type, statuses }, setFilter] = useState(initialFilter);
  // Removes a chosen status, or else appends it: tapping `used` turns `['init']` into `['init',
  // 'used']`, and tapping `init` then leaves `['used']`. Removing the last one selects "all"
  // again. It builds new arrays, because the initial one belongs to the caller or to the shared
  // `NO_COUPON_FILTER`.
  const toggle = (status: CouponStatus) =>
    setFilter({
      type,
      statuses: statuses.includes(status)
        ? statuses.filter((other) => other !== status)
        : [...statuses, status],
    });
  // Resetting changes just the draft, so the user still has to confirm for the list to change.
  return (
    <div className="space-y-3">
      <h3 className="text-12 text-secondary">{t('growth_couponKind')}</h3>
      <div className="flex flex-wrap gap-2.5">
        {['', ...TYPES].map((option) => (
          <Chip
            key={option}
            label={t(KIND_TEXTS[option] ?? 'growth_all')}
            selected={type === option}
            onClick={() => setFilter({ type: option, statuses })}
          />
        ))}
      </div>
      <h3 className="pt-2 text-12 text-secondary">{t('growth_status')}</h3>
      <div className="flex flex-wrap gap-2.5">
        <Chip
          label={t('growth_all')}
          selected={statuses.length === 0}
          onClick={() => setFilter({ type, statuses: [] })}
        />
        {STATUSES.map((status) => (
          <Chip
            key={status}
            label={t(STATUS_DISPLAYS[status].name)}
            selected={statuses.includes(status)}
            onClick={() => toggle(status)}
          />
        ))}
      </div>
      <div className="pt-4">
        <TwoButtonBar
          secondary={{ label: t('growth_reset'), onClick: () => setFilter(NO_COUPON_FILTER) }}
          primary={{ label: t('growth_confirm'), onClick: () => onChoose({ type, statuses }) }}
        />
      </div>
    </div>
  );
}
