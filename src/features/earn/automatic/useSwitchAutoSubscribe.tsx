/*
 * Switches auto-subscribe for one coin or for all, and shows the result before the exchange has
 * answered. A change passes through a confirmation sheet, is sent, and is written to the query
 * cache in the meantime; the outcome then decides whether the earlier cache entry is put back. A
 * reload of the earn data ends each confirmed change. Components that read the same query see
 * every one of these steps.
 */
import { useQueryClient } from '@tanstack/react-query';
import {
  AUTO_SUBSCRIPTION_KEY,
  type AutoSubscription,
  type AutoSubscriptionChange,
  earnQueries,
  reloadEarn,
  setAutoSubscriptionAction,
} from '@/data/earn';
import { passesCheckOrNotify, useIsSending } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { sendAndShowOutcome } from '@/views/sending';
import { checkMaySubscribe } from '../subscribe/checkMaySubscribe';

/**
 * Text keys by scope and direction. A change without a coin concerns all coins, so `{ isOn: false
 * }` leads to `all.off`.
 */
const QUESTIONS = {
  one: {
    on: 'assets_autoSubscribeEnableSingleConfirmContent',
    off: 'assets_autoSubscribeDisableSingleConfirmContent',
  },
  all: {
    on: 'assets_autoSubscribeEnableAllConfirmContent',
    off: 'assets_autoSubscribeDisableAllConfirmContent',
  },
};

const confirmChange = ({ coin, isOn }: AutoSubscriptionChange) =>
  openSheet<boolean>({
    title: l10nTranslate('assets_autoSubscribe'),
    content: () => (
      <p className="text-14 text-secondary">
        {l10nTranslate(QUESTIONS[coin === undefined ? 'all' : 'one'][isOn ? 'on' : 'off'])}
      </p>
    ),
    footer: (close) => (
      <TwoButtonBar
        secondary={{
          label: l10nTranslate('assets_consentConfirmationOpenLater'),
          onClick: () => close(false),
        }}
        primary={{
          label: l10nTranslate(
            isOn ? 'assets_enableAutoSubscribeNow' : 'assets_disableAutoSubscribe',
          ),
          onClick: () => close(true),
        }}
      />
    ),
  });

/** Returns the state after a change. Turning off a single coin also turns off `globalEnabled`. */
function applyChange(
  state: AutoSubscription,
  { coin, isOn }: AutoSubscriptionChange,
): AutoSubscription {
  // If `globalEnabled` is true and one coin is turned off, it becomes false, and the other coins
  // keep their values. Turning one coin on leaves `globalEnabled` as it was, even if that was the
  // last coin still off. New objects are returned because cached query data must not be mutated.
  return {
    globalEnabled: coin === undefined ? isOn : state.globalEnabled && isOn,
    symbols: state.symbols.map((entry) =>
      coin === undefined || entry.symbol === coin ? { ...entry, enabled: isOn } : entry,
    ),
  };
}

/** Displays a change immediately, and reverts it if the exchange refuses. */
export function useSwitchAutoSubscribe() {
  const client = useQueryClient();
  const { queryKey } = earnQueries.autoSubscription;

  async function sendChange(change: AutoSubscriptionChange) {
    // Any falsy answer ends here, before something is sent or displayed.
    if (!(await confirmChange(change))) return;
    // Not awaited yet, so that the cache can be updated while the request is under way. The check
    // for permission to subscribe is added only for turning on; spreading `false` adds no
    // properties, so turning off goes without it.
    const pendingOutcome = sendAndShowOutcome({
      ...setAutoSubscriptionAction(change),
      ...(change.isOn && {
        checkBeforeSending: () => passesCheckOrNotify(checkMaySubscribe(client)),
        hasSlowCheck: true,
      }),
    });
    // A fetch already in progress could otherwise finish later and overwrite the displayed change
    // with the old state.
    await client.cancelQueries({ queryKey });
    // Read after the cancellation and before the update, so that it holds exactly what a revert
    // has to restore.
    const before = client.getQueryData(queryKey);
    // If nothing is cached yet, the updater returns undefined and the query client leaves the
    // cache alone.
    client.setQueryData(queryKey, (state) => state && applyChange(state, change));
    const outcome = await pendingOutcome;
    // Don't revert if the outcome is unknown: only the reload below shows whether the change went
    // through.
    if (outcome?.kind !== 'placed' && outcome?.kind !== 'unknown')
      client.setQueryData(queryKey, before);
    // Products contain this setting too, and the subscribe form would send the stale value.
    await reloadEarn(client);
  }
  return {
    // `void` discards the promise, so callers can't wait for the end of a change; they follow
    // `isBusy` instead.
    change: (change: AutoSubscriptionChange) => void sendChange(change),
    isBusy: useIsSending(AUTO_SUBSCRIPTION_KEY),
  };
}
