/*
 * Renders `HomePage` at the site root, with head tags from `homeHead`.
 */
import { createFileRoute } from '@tanstack/react-router'
import { HomePage } from '@/components/discovery/home/HomePage'
import { homeHead } from '@/lib/discovery/home/home-head'

export const Route = createFileRoute('/')({ head: homeHead, component: HomePage })
