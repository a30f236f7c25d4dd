import type { Preview } from '../preview/Preview';
import { SignInPrompt } from './SignInPrompt';

const preview: Preview = {
  'with its button': <SignInPrompt onSignIn={() => {}} />,
  'a message of its own': <SignInPrompt message="Sign in to see your positions" />,
};

export default preview;
