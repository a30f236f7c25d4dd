/*
 * Changes the auto-subscribe switches with an optimistic update: ask the user, send, adjust the
 * cached state, then settle on the answer. `change` drives the whole sequence, and `changed`
 * computes the state to display in between. The hook hands out a function to start a change and a
 * flag for the time during which one is being sent.
 */
import { useQueryClient } from '@tanstack/react-query';
import {
  AUTO_SUBSCRIPTION,
  type AutoSubscription,
  earnQueries,
  reloadEarn,
  type SwitchChange,
  switchAutoSubscription,
} from '@/data/earn';
import { isUnopposedOrTell, useIsSending } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { sendAndTell } from '@/views/sending';
import { findObjection } from '../subscribe/findObjection';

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

/**
 * Opens the confirmation sheet and resolves to the user's choice. `coin` being undefined means all
 * coins; for a single coin with `isOn` true, the question is `one.on`.
 */
const ask = ({ coin, isOn }: SwitchChange) =>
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

/** One coin off means that not all are on. */
function changed(state: AutoSubscription, { coin, isOn }: SwitchChange): AutoSubscription {
  // For example, with `globalEnabled` true and two coins on, `{ coin: 'BTC', isOn: false }` gives
  // `globalEnabled` false, BTC off and the other coin still on. Without a coin, the flag and all
  // entries take the value of `isOn`.
  return {
    globalEnabled: coin === undefined ? isOn : state.globalEnabled && isOn,
    symbols: state.symbols.map((one) =>
      coin === undefined || one.symbol === coin ? { ...one, enabled: isOn } : one,
    ),
  };
}

/** Switches at once, and then shows what the exchange does. */
export function useSwitchAutomatic() {
  const client = useQueryClient();
  const { queryKey } = earnQueries.autoSubscription;

  async function change(wanted: SwitchChange) {
    if (!(await ask(wanted))) return;
    // Starts the sending and keeps the promise; awaiting it here would delay the visible switch
    // until the exchange has answered. `findObjection` is consulted only when turning on, so an
    // objection to subscribing doesn't keep anyone from turning off.
    const answer = sendAndTell({
      ...switchAutoSubscription(wanted),
      ...(wanted.isOn && {
        mayLeave: () => isUnopposedOrTell(findObjection(client)),
        decides: true,
      }),
    });
    // Has to happen before the cache is read and written, because a late response to an earlier
    // fetch would undo the displayed switch.
    await client.cancelQueries({ queryKey });
    // The snapshot goes back into the cache for outcomes other than `placed` and `unknown`,
    // including an undefined one. An unknown outcome keeps the new state until the reload brings
    // the real one.
    const before = client.getQueryData(queryKey);
    client.setQueryData(queryKey, (state) => state && changed(state, wanted));
    const outcome = await answer;
    // After a lost answer the exchange has to be asked.
    if (outcome?.kind !== 'placed' && outcome?.kind !== 'unknown')
      client.setQueryData(queryKey, before);
    // Each product says it too, and a form would send it as it was.
    await reloadEarn(client);
  }
  return {
    // The inner function takes care of the complete sequence, so the returned one drops its
    // promise and can serve directly as an event handler.
    change: (wanted: SwitchChange) => void change(wanted),
    isBusy: useIsSending(AUTO_SUBSCRIPTION),
  };
}
