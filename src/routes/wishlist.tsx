import { createFileRoute } from '@tanstack/react-router'
import { WishlistPage } from '@/components/wishlist/WishlistPage'

export const Route = createFileRoute('/wishlist')({ component: WishlistPage })
