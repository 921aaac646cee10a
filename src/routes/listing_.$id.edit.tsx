/*
 * Renders `EditListingPage`. The underscore in `listing_` keeps it from nesting under
 * `/listing/$id` and doesn't show in the URL.
 */
import { createFileRoute } from '@tanstack/react-router'
import { EditListingPage } from '@/components/listings/editor/EditListingPage'

export const Route = createFileRoute('/listing_/$id/edit')({ component: EditListingPage })
