import { createFileRoute } from '@tanstack/react-router'
import { WishlistPage } from '@/components/discovery/wishlist/WishlistPage'

export const Route = createFileRoute('/wishlist')({ component: WishlistPage })
