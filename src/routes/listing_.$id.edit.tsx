import { createFileRoute } from '@tanstack/react-router'
import { EditListingPage } from '@/components/listing-editor/EditListingPage'

export const Route = createFileRoute('/listing_/$id/edit')({ component: EditListingPage })
