// The smallest page that the framework can render, with which the real pages are compared.
import { tanstackStart } from '@tanstack/react-start/plugin/vite'
import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'

export default defineConfig({
  build: { outDir: process.env.BARE_BUILD_DIR, emptyOutDir: true },
  plugins: [tanstackStart(), react()],
})
