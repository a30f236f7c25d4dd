/*
 * Shows the state of auto-subscribe as a tag and offers a button that leads to its settings. The
 * query result is reduced to a tag key, and the pair of state and tag then decides both the
 * button's label and what a tap does: either an explanatory sheet first, or the settings page
 * directly.
 */
import { useQuery } from '@tanstack/react-query';
import { type AutoSubscription, earnQueries, isOnForAllCoins } from '@/data/earn';
import { push } from '@/navigation';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { Tag } from '@/ui-kit/Tag/Tag';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';

/**
 * Returns null both while the state is unknown and when no coin is enabled, so callers have to
 * look at `state` as well to tell the two apart.
 */
function tagTextKeyOf(state: AutoSubscription | undefined): string | null {
  if (!state) return null;
  // Has to come before the check for single coins: if all coins are on, `some` is true too and the
  // tag would say that only a part is enabled.
  if (isOnForAllCoins(state)) return 'assets_autoSubscribeAllEnabledTag';
  // With three coins of which one is enabled, this gives the partial tag; with none enabled, it
  // gives null.
  return state.symbols.some(({ enabled }) => enabled)
    ? 'assets_autoSubscribePartialEnabledTag'
    : null;
}

const openAutoSubscribeScreen = () => push('/earnAutoSubscribeManageScreen');

/**
 * Explains auto-subscribe and offers to open the page with its switches. Doesn't switch anything
 * itself.
 */
async function offerToTurnOn() {
  const wantsTo = await openSheet<boolean>({
    title: l10nTranslate('assets_autoSubscribe'),
    content: () => (
      <p className="text-14 text-secondary">
        {l10nTranslate('assets_autoSubscribeEnableAllConfirmContent')}
      </p>
    ),
    // Both buttons close the sheet with a boolean, which is what the awaited `openSheet` call
    // returns.
    footer: (close) => (
      <TwoButtonBar
        secondary={{ label: l10nTranslate('common_cancel'), onClick: () => close(false) }}
        primary={{
          label: l10nTranslate('mine_settings'),
          onClick: () => close(true),
        }}
      />
    ),
  });
  if (wantsTo) openAutoSubscribeScreen();
}

/**
 * Shows whether auto-subscribe is on. It moves idle coins from the spot account into flexible
 * products.
 */
export function AutoSubscriptionCard() {
  const t = useText();
  const { data: state } = useQuery(earnQueries.autoSubscription);
  // A loaded state without a tag means that auto-subscribe is off, and only then does the button
  // open the explanation. While the query has no data, the button reads as settings and opens the
  // page directly, so nothing claims that the feature is off.
  const tag = tagTextKeyOf(state);
  return (
    <section className="mx-4 flex items-center gap-3 rounded-xl border p-3">
      <div className="min-w-0 flex-1 space-y-1">
        <h2 className="flex flex-wrap items-center gap-x-2 font-bold text-14">
          {t('assets_autoSubscribe')}
          {tag && <Tag tone="rise">{t(tag)}</Tag>}
        </h2>
        <p className="text-12 text-secondary">{t('assets_autoSubscribeTipSubtitle')}</p>
      </div>
      <Button
        kind="tonal"
        size="extraSmall"
        fit="loose"
        label={t(state && !tag ? 'assets_autoSubscribeEnableAction' : 'mine_settings')}
        onClick={state && !tag ? offerToTurnOn : openAutoSubscribeScreen}
      />
    </section>
  );
}
