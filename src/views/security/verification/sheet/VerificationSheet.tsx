import { Activity, useId, useState } from 'react';
import { useText } from '@/texts';
import { AccountTypeToggle } from '@/ui-kit/AccountTypeToggle/AccountTypeToggle';
import { Button } from '@/ui-kit/Button/Button';
import { useLasts } from '@/ui-kit/hooks/useLasts';
import { HELD_MS } from '@/ui-kit/LoadingOverlay/holds';
import type { OverlayControl } from '@/ui-kit/overlays/openOverlay';
import { Sheet } from '@/ui-kit/Sheet/Sheet';
import type { CodeRequest, SubmitFactors } from '../askForCodes';
import { FactorField } from '../FactorField';
import { type Factor, isContact, isPassword } from '../VerificationItem';
import { useSecurityCheck } from './useSecurityCheck';

interface VerificationSheetProps<T> extends Omit<CodeRequest<T>, 'submit'>, OverlayControl<true> {
  readonly submit: SubmitFactors<T>;
}

export function VerificationSheet<T>({
  items,
  eitherContact = false,
  submit,
  close,
  ...control
}: VerificationSheetProps<T>) {
  const t = useText();
  const formId = useId();
  const canSwitch = eitherContact && items.filter(({ type }) => isContact(type)).length > 1;
  const [contact, setContact] = useState<Factor>('email');
  const asked = items.filter(
    (item) => !canSwitch || !isContact(item.type) || item.type === contact,
  );
  const factors = asked.map(({ type }) => type);
  const [focused, setFocused] = useState(factors[0]);
  const { entries, problem, isBusy, isReady, enter, verify } = useSecurityCheck(
    factors,
    submit,
    () => close(true),
  );
  const isHeld = !useLasts(isBusy, HELD_MS) && isBusy;
  const isSingle = factors.length === 1;
  /** A code that is all there is sends itself; nobody can tell when a password is complete. */
  const sendsItself = isSingle && !factors.some(isPassword);

  const complete = (factor: Factor, code: string) => {
    if (sendsItself) verify({ [factor]: code });
    else setFocused(factors.find((other) => other !== factor && !entries[other]));
  };
  const change = (next: Factor) => {
    setContact(next);
    setFocused(next);
    enter(next, entries[next] ?? '');
  };

  return (
    <Sheet
      {...control}
      onClose={() => !isHeld && control.onClose()}
      title={t('common_safetyVerification')}
      closesOnTapOutside={false}
      closesOnBack={!isHeld}
      footer={
        !sendsItself && (
          <>
            <p role="alert" className="text-center text-12 text-danger not-empty:pb-3">
              {isSingle ? '' : problem}
            </p>
            <Button
              type="submit"
              form={formId}
              label={t('common_submit')}
              disabled={!isReady}
              loading={isBusy}
            />
          </>
        )
      }
    >
      <form
        id={formId}
        onSubmit={(event) => {
          event.preventDefault();
          verify();
        }}
        aria-busy={isBusy}
        // No cover over the screen: it would take the keyboard away from who mistyped a digit.
        className={`space-y-5 pt-2 ${isBusy ? 'animate-pulse' : ''}`}
      >
        {items.map((item) => (
          <Activity key={item.type} mode={asked.includes(item) ? 'visible' : 'hidden'}>
            <FactorField
              item={isSingle ? { ...item, autoSend: true } : item}
              value={entries[item.type] ?? ''}
              onChange={(text) => enter(item.type, text)}
              onComplete={(code) => complete(item.type, code)}
              error={isSingle && asked.includes(item) ? problem : undefined}
              autoFocus={item.type === focused}
              actions={
                canSwitch &&
                isContact(item.type) && (
                  <AccountTypeToggle
                    emailSelected={contact === 'email'}
                    onChange={(byEmail) => change(byEmail ? 'email' : 'mobile')}
                  />
                )
              }
            />
          </Activity>
        ))}
      </form>
    </Sheet>
  );
}
