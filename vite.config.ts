import tailwindcss from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { textPacks } from './src/texts/build/textPacks.ts';

export default defineConfig({
  plugins: [react({ compiler: true }), tailwindcss(), textPacks()],
  resolve: { tsconfigPaths: true },
  build: { target: 'es2023', sourcemap: true },
});
