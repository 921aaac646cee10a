import { createFileRoute } from '@tanstack/react-router'
import { HomePage } from '@/components/home/HomePage'
import { homeHead } from '@/lib/home/home-head'

export const Route = createFileRoute('/')({ head: homeHead, component: HomePage })
