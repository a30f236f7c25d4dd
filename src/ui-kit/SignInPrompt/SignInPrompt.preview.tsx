/*
 * Shows the prompt once with its button and once with its own message and no button.
 */
import type { Preview } from '../preview/Preview';
import { SignInPrompt } from './SignInPrompt';

const preview: Preview = {
  'with a button': <SignInPrompt onSignIn={() => {}} />,
  'with another message': <SignInPrompt message="Sign in to see your positions" />,
};

export default preview;
