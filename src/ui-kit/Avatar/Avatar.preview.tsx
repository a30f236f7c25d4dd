import type { Preview } from '../preview/Preview';
import { Avatar } from './Avatar';

const preview: Preview = {
  'with a name, without': (
    <div className="flex items-center gap-3">
      <Avatar source={null} name="bob" size={24} />
      <Avatar source="" name="小明" />
      <Avatar source={null} name="Élodie" size={50} />
      <Avatar source={null} size={24} />
      <Avatar source={null} />
      <Avatar source={null} size={50} />
    </div>
  ),
};

export default preview;
