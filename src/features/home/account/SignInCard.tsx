/*
 * Fixed content with a single action, opening the login page. It doesn't check the session, so the
 * parent decides who sees it. The empty alt text hides the picture from screen readers, and both
 * texts are cut after four lines to limit the height.
 */
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import picture from './signInCard.svg?no-inline';

/** Invites users to sign in. Low enough that the first prices are visible without scrolling. */
export function SignInCard() {
  const t = useText();
  return (
    <section className="sign-in-card mx-4 flex flex-col items-center rounded-[18px] px-5 pb-5 text-center">
      <span className="sign-in-card-picture-area">
        <img src={picture} alt="" className="sign-in-card-picture" />
      </span>
      <h2 className="line-clamp-4 font-semibold text-20">{t('home_newbiePackageWorth1')}</h2>
      <p className="mt-2 mb-6 line-clamp-4 text-14 text-secondary">
        {t('home_newbiePackageWorth2')}
      </p>
      <Button size="extraLarge" label={t('trade_loginRegister')} onClick={() => push('/login')} />
    </section>
  );
}
