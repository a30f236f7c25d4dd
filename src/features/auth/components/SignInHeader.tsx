import { useText } from '@/texts';
import { SignInPicture } from './SignInPicture';

interface SignInHeaderProps {
  /** Makes room, for a list of suggestions say. */
  readonly folded?: boolean;
}

/** Greets who is about to sign in. */
export function SignInHeader({ folded = false }: SignInHeaderProps) {
  const t = useText();
  return (
    <div className={`sign-in-header ${folded ? 'sign-in-header-folded' : ''}`}>
      <div className="min-h-0 overflow-hidden">
        <SignInPicture />
        <p className="whitespace-pre-line pb-2 text-center text-14 text-secondary">
          {t('authentication_loginRemind')}
        </p>
      </div>
    </div>
  );
}
