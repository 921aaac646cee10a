/*
 * Renders the home page, which consists of the hero alone.
 */
import { Hero } from './Hero'

export function HomePage() {
  return <Hero />
}
