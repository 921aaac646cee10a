export type Json =
  | string
  | number
  | boolean
  | null
  | { [key: string]: Json | undefined }
  | Json[]

export type Database = {
  // Allows to automatically instantiate createClient with right options
  // instead of createClient<Database, { PostgrestVersion: 'XX' }>(URL, KEY)
  __InternalSupabase: {
    PostgrestVersion: "12"
  }
  public: {
    Tables: {
      listing_images: {
        Row: {
          created_at: string
          display_order: number
          id: string
          image_url: string
          listing_id: string
          role: string | null
          thumbnail_url: string | null
        }
        Insert: {
          created_at?: string
          display_order?: number
          id?: string
          image_url: string
          listing_id: string
          role?: string | null
          thumbnail_url?: string | null
        }
        Update: {
          created_at?: string
          display_order?: number
          id?: string
          image_url?: string
          listing_id?: string
          role?: string | null
          thumbnail_url?: string | null
        }
        Relationships: [
          {
            foreignKeyName: "listing_images_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "browse_listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "listing_images_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_staff_notes"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "listing_images_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_totals"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "listing_images_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listings"
            referencedColumns: ["id"]
          },
        ]
      }
      listing_interest: {
        Row: {
          created_at: string
          id: string
          listing_id: string
          user_id: string
        }
        Insert: {
          created_at?: string
          id?: string
          listing_id: string
          user_id: string
        }
        Update: {
          created_at?: string
          id?: string
          listing_id?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "listing_interest_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "browse_listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "listing_interest_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_staff_notes"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "listing_interest_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_totals"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "listing_interest_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "listing_interest_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      listing_price_history: {
        Row: {
          ceiling_php: number | null
          created_at: string
          floor_php: number | null
          id: string
          listing_id: string
          new_price_php: number | null
          new_reference_php: number | null
          old_price_php: number | null
          old_reference_php: number | null
          pricing_percentage: number | null
          reason: string
          seller_id: string
        }
        Insert: {
          ceiling_php?: number | null
          created_at?: string
          floor_php?: number | null
          id?: string
          listing_id: string
          new_price_php?: number | null
          new_reference_php?: number | null
          old_price_php?: number | null
          old_reference_php?: number | null
          pricing_percentage?: number | null
          reason: string
          seller_id: string
        }
        Update: {
          ceiling_php?: number | null
          created_at?: string
          floor_php?: number | null
          id?: string
          listing_id?: string
          new_price_php?: number | null
          new_reference_php?: number | null
          old_price_php?: number | null
          old_reference_php?: number | null
          pricing_percentage?: number | null
          reason?: string
          seller_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "listing_price_history_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "browse_listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "listing_price_history_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_staff_notes"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "listing_price_history_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_totals"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "listing_price_history_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "listing_price_history_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      listings: {
        Row: {
          admin_notes: string | null
          allow_backup_inquiries: boolean
          approved_at: string | null
          auto_flagged_reasons: string[] | null
          auto_pricing_pause_reason: string | null
          auto_pricing_status: string
          bumped_at: string | null
          card_name: string | null
          card_number: string | null
          category: string
          cert_number: string | null
          condition: string
          created_at: string
          description: string | null
          downpayment_accepted: boolean
          edit_history: NonNullable<Json>
          foil_type: string | null
          game: string
          gcash_accepted: boolean
          grade: string | null
          grading_company: string | null
          id: string
          is_duplicate_of: string | null
          is_featured: boolean
          is_suspicious: boolean
          is_trending: boolean
          label_type: string | null
          language: string | null
          last_auto_priced_at: string | null
          last_edited_at: string | null
          last_market_reference_checked_at: string | null
          location: string | null
          market_link_computed_price: number | null
          market_link_max_ceiling: number | null
          market_link_min_floor: number | null
          market_link_percentage: number | null
          market_link_status: string | null
          market_link_update_mode: string
          market_reference_card_code: string | null
          market_reference_card_id: string | null
          market_reference_card_name: string | null
          market_reference_condition: string | null
          market_reference_enabled: boolean
          market_reference_game: string | null
          market_reference_label: string | null
          market_reference_php: number | null
          market_reference_snapshot_at: string | null
          market_reference_source_amount: number | null
          market_reference_source_currency: string | null
          market_reference_type: string | null
          market_reference_variant: string | null
          maya_accepted: boolean
          meetup_available: boolean
          meetup_locations: string[]
          previous_price: number | null
          price: number
          price_anomaly_score: number | null
          price_dropped_at: string | null
          pricing_mode: string
          quantity_available: number
          quantity_sold: number
          quantity_total: number
          rarity: string | null
          ref_collectr_url: string | null
          ref_custom_note: string | null
          ref_ebay_url: string | null
          ref_pricecharting_url: string | null
          ref_yuyutei_url: string | null
          rejection_reason: string | null
          reservation_available: boolean
          reserved_for_username: string | null
          reserved_note: string | null
          reserved_until: string | null
          sale_confirmation_status: string | null
          same_day_delivery: boolean
          seal_condition: string | null
          sealed_product_type: string | null
          search_text: string
          seller_id: string
          set_code: string | null
          set_name: string | null
          shipping_available: boolean
          shipping_notes: string | null
          ships_jnt: boolean
          ships_lalamove: boolean
          ships_lbc: boolean
          show_sold_price: boolean
          showcase_desktop_crop: Json | null
          showcase_mobile_crop: Json | null
          showcase_pinned_at: string | null
          showcase_priority: number
          showcase_until: string | null
          slab_condition: string | null
          sold_at: string | null
          status: string
          thumbnail_url: string | null
          title: string
          updated_at: string
          view_count: number
        }
        Insert: {
          admin_notes?: string | null
          allow_backup_inquiries?: boolean
          approved_at?: string | null
          auto_flagged_reasons?: string[] | null
          auto_pricing_pause_reason?: string | null
          auto_pricing_status?: string
          bumped_at?: string | null
          card_name?: string | null
          card_number?: string | null
          category: string
          cert_number?: string | null
          condition: string
          created_at?: string
          description?: string | null
          downpayment_accepted?: boolean
          edit_history?: NonNullable<Json>
          foil_type?: string | null
          game: string
          gcash_accepted?: boolean
          grade?: string | null
          grading_company?: string | null
          id?: string
          is_duplicate_of?: string | null
          is_featured?: boolean
          is_suspicious?: boolean
          is_trending?: boolean
          label_type?: string | null
          language?: string | null
          last_auto_priced_at?: string | null
          last_edited_at?: string | null
          last_market_reference_checked_at?: string | null
          location?: string | null
          market_link_computed_price?: number | null
          market_link_max_ceiling?: number | null
          market_link_min_floor?: number | null
          market_link_percentage?: number | null
          market_link_status?: string | null
          market_link_update_mode?: string
          market_reference_card_code?: string | null
          market_reference_card_id?: string | null
          market_reference_card_name?: string | null
          market_reference_condition?: string | null
          market_reference_enabled?: boolean
          market_reference_game?: string | null
          market_reference_label?: string | null
          market_reference_php?: number | null
          market_reference_snapshot_at?: string | null
          market_reference_source_amount?: number | null
          market_reference_source_currency?: string | null
          market_reference_type?: string | null
          market_reference_variant?: string | null
          maya_accepted?: boolean
          meetup_available?: boolean
          meetup_locations?: string[]
          previous_price?: number | null
          price: number
          price_anomaly_score?: number | null
          price_dropped_at?: string | null
          pricing_mode?: string
          quantity_available?: number
          quantity_sold?: number
          quantity_total?: number
          rarity?: string | null
          ref_collectr_url?: string | null
          ref_custom_note?: string | null
          ref_ebay_url?: string | null
          ref_pricecharting_url?: string | null
          ref_yuyutei_url?: string | null
          rejection_reason?: string | null
          reservation_available?: boolean
          reserved_for_username?: string | null
          reserved_note?: string | null
          reserved_until?: string | null
          sale_confirmation_status?: string | null
          same_day_delivery?: boolean
          seal_condition?: string | null
          sealed_product_type?: string | null
          search_text?: never
          seller_id: string
          set_code?: string | null
          set_name?: string | null
          shipping_available?: boolean
          shipping_notes?: string | null
          ships_jnt?: boolean
          ships_lalamove?: boolean
          ships_lbc?: boolean
          show_sold_price?: boolean
          showcase_desktop_crop?: Json | null
          showcase_mobile_crop?: Json | null
          showcase_pinned_at?: string | null
          showcase_priority?: number
          showcase_until?: string | null
          slab_condition?: string | null
          sold_at?: string | null
          status?: string
          thumbnail_url?: string | null
          title: string
          updated_at?: string
          view_count?: number
        }
        Update: {
          admin_notes?: string | null
          allow_backup_inquiries?: boolean
          approved_at?: string | null
          auto_flagged_reasons?: string[] | null
          auto_pricing_pause_reason?: string | null
          auto_pricing_status?: string
          bumped_at?: string | null
          card_name?: string | null
          card_number?: string | null
          category?: string
          cert_number?: string | null
          condition?: string
          created_at?: string
          description?: string | null
          downpayment_accepted?: boolean
          edit_history?: NonNullable<Json>
          foil_type?: string | null
          game?: string
          gcash_accepted?: boolean
          grade?: string | null
          grading_company?: string | null
          id?: string
          is_duplicate_of?: string | null
          is_featured?: boolean
          is_suspicious?: boolean
          is_trending?: boolean
          label_type?: string | null
          language?: string | null
          last_auto_priced_at?: string | null
          last_edited_at?: string | null
          last_market_reference_checked_at?: string | null
          location?: string | null
          market_link_computed_price?: number | null
          market_link_max_ceiling?: number | null
          market_link_min_floor?: number | null
          market_link_percentage?: number | null
          market_link_status?: string | null
          market_link_update_mode?: string
          market_reference_card_code?: string | null
          market_reference_card_id?: string | null
          market_reference_card_name?: string | null
          market_reference_condition?: string | null
          market_reference_enabled?: boolean
          market_reference_game?: string | null
          market_reference_label?: string | null
          market_reference_php?: number | null
          market_reference_snapshot_at?: string | null
          market_reference_source_amount?: number | null
          market_reference_source_currency?: string | null
          market_reference_type?: string | null
          market_reference_variant?: string | null
          maya_accepted?: boolean
          meetup_available?: boolean
          meetup_locations?: string[]
          previous_price?: number | null
          price?: number
          price_anomaly_score?: number | null
          price_dropped_at?: string | null
          pricing_mode?: string
          quantity_available?: number
          quantity_sold?: number
          quantity_total?: number
          rarity?: string | null
          ref_collectr_url?: string | null
          ref_custom_note?: string | null
          ref_ebay_url?: string | null
          ref_pricecharting_url?: string | null
          ref_yuyutei_url?: string | null
          rejection_reason?: string | null
          reservation_available?: boolean
          reserved_for_username?: string | null
          reserved_note?: string | null
          reserved_until?: string | null
          sale_confirmation_status?: string | null
          same_day_delivery?: boolean
          seal_condition?: string | null
          sealed_product_type?: string | null
          search_text?: never
          seller_id?: string
          set_code?: string | null
          set_name?: string | null
          shipping_available?: boolean
          shipping_notes?: string | null
          ships_jnt?: boolean
          ships_lalamove?: boolean
          ships_lbc?: boolean
          show_sold_price?: boolean
          showcase_desktop_crop?: Json | null
          showcase_mobile_crop?: Json | null
          showcase_pinned_at?: string | null
          showcase_priority?: number
          showcase_until?: string | null
          slab_condition?: string | null
          sold_at?: string | null
          status?: string
          thumbnail_url?: string | null
          title?: string
          updated_at?: string
          view_count?: number
        }
        Relationships: [
          {
            foreignKeyName: "listings_is_duplicate_of_fkey"
            columns: ["is_duplicate_of"]
            isOneToOne: false
            referencedRelation: "browse_listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "listings_is_duplicate_of_fkey"
            columns: ["is_duplicate_of"]
            isOneToOne: false
            referencedRelation: "listing_staff_notes"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "listings_is_duplicate_of_fkey"
            columns: ["is_duplicate_of"]
            isOneToOne: false
            referencedRelation: "listing_totals"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "listings_is_duplicate_of_fkey"
            columns: ["is_duplicate_of"]
            isOneToOne: false
            referencedRelation: "listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "listings_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      messages: {
        Row: {
          address_card: Json | null
          body: string
          created_at: string
          id: string
          image_url: string | null
          listing_id: string | null
          offer_id: string | null
          read_at: string | null
          recipient_id: string
          sender_id: string
        }
        Insert: {
          address_card?: Json | null
          body?: string
          created_at?: string
          id?: string
          image_url?: string | null
          listing_id?: string | null
          offer_id?: string | null
          read_at?: string | null
          recipient_id: string
          sender_id: string
        }
        Update: {
          address_card?: Json | null
          body?: string
          created_at?: string
          id?: string
          image_url?: string | null
          listing_id?: string | null
          offer_id?: string | null
          read_at?: string | null
          recipient_id?: string
          sender_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "messages_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "browse_listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "messages_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_staff_notes"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "messages_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_totals"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "messages_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "messages_recipient_id_fkey"
            columns: ["recipient_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "messages_sender_id_fkey"
            columns: ["sender_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      moderation_logs: {
        Row: {
          action: string
          admin_id: string | null
          created_at: string
          id: string
          notes: string | null
          target_id: string | null
          target_type: string
        }
        Insert: {
          action: string
          admin_id?: string | null
          created_at?: string
          id?: string
          notes?: string | null
          target_id?: string | null
          target_type: string
        }
        Update: {
          action?: string
          admin_id?: string | null
          created_at?: string
          id?: string
          notes?: string | null
          target_id?: string | null
          target_type?: string
        }
        Relationships: [
          {
            foreignKeyName: "moderation_logs_admin_id_fkey"
            columns: ["admin_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      notification_prefs: {
        Row: {
          auctions: boolean
          lf: boolean
          marketplace: boolean
          messages: boolean
          promotions: boolean
          push_enabled: boolean
          reviews: boolean
          updated_at: string
          user_id: string
        }
        Insert: {
          auctions?: boolean
          lf?: boolean
          marketplace?: boolean
          messages?: boolean
          promotions?: boolean
          push_enabled?: boolean
          reviews?: boolean
          updated_at?: string
          user_id: string
        }
        Update: {
          auctions?: boolean
          lf?: boolean
          marketplace?: boolean
          messages?: boolean
          promotions?: boolean
          push_enabled?: boolean
          reviews?: boolean
          updated_at?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "notification_prefs_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: true
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      notifications: {
        Row: {
          body: string | null
          created_at: string
          id: string
          link: string | null
          listing_id: string | null
          read_at: string | null
          related_user_id: string | null
          title: string
          type: string
          user_id: string
        }
        Insert: {
          body?: string | null
          created_at?: string
          id?: string
          link?: string | null
          listing_id?: string | null
          read_at?: string | null
          related_user_id?: string | null
          title: string
          type: string
          user_id: string
        }
        Update: {
          body?: string | null
          created_at?: string
          id?: string
          link?: string | null
          listing_id?: string | null
          read_at?: string | null
          related_user_id?: string | null
          title?: string
          type?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "notifications_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "browse_listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "notifications_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_staff_notes"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "notifications_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_totals"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "notifications_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "notifications_related_user_id_fkey"
            columns: ["related_user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "notifications_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      profiles: {
        Row: {
          avatar_url: string | null
          banned: boolean
          bio: string | null
          created_at: string
          display_name: string
          display_name_changed_at: string | null
          favorite_games: string[]
          id: string
          location: string | null
          preferred_meetup_area: string | null
          preferred_shipping: string[]
          reputation_flagged: boolean
          seller_tier: string
          shadow_banned: boolean
          strike_count: number
          successful_deals_override: number | null
          updated_at: string
          username: string
          verified: boolean
        }
        Insert: {
          avatar_url?: string | null
          banned?: boolean
          bio?: string | null
          created_at?: string
          display_name: string
          display_name_changed_at?: string | null
          favorite_games?: string[]
          id: string
          location?: string | null
          preferred_meetup_area?: string | null
          preferred_shipping?: string[]
          reputation_flagged?: boolean
          seller_tier?: string
          shadow_banned?: boolean
          strike_count?: number
          successful_deals_override?: number | null
          updated_at?: string
          username: string
          verified?: boolean
        }
        Update: {
          avatar_url?: string | null
          banned?: boolean
          bio?: string | null
          created_at?: string
          display_name?: string
          display_name_changed_at?: string | null
          favorite_games?: string[]
          id?: string
          location?: string | null
          preferred_meetup_area?: string | null
          preferred_shipping?: string[]
          reputation_flagged?: boolean
          seller_tier?: string
          shadow_banned?: boolean
          strike_count?: number
          successful_deals_override?: number | null
          updated_at?: string
          username?: string
          verified?: boolean
        }
        Relationships: []
      }
      reports: {
        Row: {
          created_at: string
          details: string | null
          escalated: boolean
          id: string
          listing_id: string | null
          priority: string | null
          reason: string
          reporter_id: string | null
          status: string
        }
        Insert: {
          created_at?: string
          details?: string | null
          escalated?: boolean
          id?: string
          listing_id?: string | null
          priority?: string | null
          reason: string
          reporter_id?: string | null
          status?: string
        }
        Update: {
          created_at?: string
          details?: string | null
          escalated?: boolean
          id?: string
          listing_id?: string | null
          priority?: string | null
          reason?: string
          reporter_id?: string | null
          status?: string
        }
        Relationships: [
          {
            foreignKeyName: "reports_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "browse_listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "reports_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_staff_notes"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "reports_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_totals"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "reports_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "reports_reporter_id_fkey"
            columns: ["reporter_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      saved_searches: {
        Row: {
          created_at: string
          filters: NonNullable<Json>
          id: string
          name: string
          notify: boolean
          type: string
          user_id: string
        }
        Insert: {
          created_at?: string
          filters: NonNullable<Json>
          id?: string
          name: string
          notify?: boolean
          type: string
          user_id: string
        }
        Update: {
          created_at?: string
          filters?: NonNullable<Json>
          id?: string
          name?: string
          notify?: boolean
          type?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "saved_searches_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      search_events: {
        Row: {
          created_at: string
          id: string
          query: string
          user_id: string | null
        }
        Insert: {
          created_at?: string
          id?: string
          query: string
          user_id?: string | null
        }
        Update: {
          created_at?: string
          id?: string
          query?: string
          user_id?: string | null
        }
        Relationships: [
          {
            foreignKeyName: "search_events_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      seller_preferences: {
        Row: {
          downpayment_accepted: boolean
          gcash_accepted: boolean
          maya_accepted: boolean
          meetup_available: boolean
          meetup_locations: string[]
          reservation_available: boolean
          same_day_delivery: boolean
          shipping_available: boolean
          shipping_notes: string | null
          ships_jnt: boolean
          ships_lalamove: boolean
          ships_lbc: boolean
          show_sold_price: boolean
          updated_at: string
          user_id: string
        }
        Insert: {
          downpayment_accepted?: boolean
          gcash_accepted?: boolean
          maya_accepted?: boolean
          meetup_available?: boolean
          meetup_locations?: string[]
          reservation_available?: boolean
          same_day_delivery?: boolean
          shipping_available?: boolean
          shipping_notes?: string | null
          ships_jnt?: boolean
          ships_lalamove?: boolean
          ships_lbc?: boolean
          show_sold_price?: boolean
          updated_at?: string
          user_id: string
        }
        Update: {
          downpayment_accepted?: boolean
          gcash_accepted?: boolean
          maya_accepted?: boolean
          meetup_available?: boolean
          meetup_locations?: string[]
          reservation_available?: boolean
          same_day_delivery?: boolean
          shipping_available?: boolean
          shipping_notes?: string | null
          ships_jnt?: boolean
          ships_lalamove?: boolean
          ships_lbc?: boolean
          show_sold_price?: boolean
          updated_at?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "seller_preferences_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: true
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      seller_strikes: {
        Row: {
          created_at: string
          id: string
          issued_by: string | null
          listing_id: string | null
          notes: string | null
          reason: string
          seller_id: string
          severity: string
        }
        Insert: {
          created_at?: string
          id?: string
          issued_by?: string | null
          listing_id?: string | null
          notes?: string | null
          reason: string
          seller_id: string
          severity: string
        }
        Update: {
          created_at?: string
          id?: string
          issued_by?: string | null
          listing_id?: string | null
          notes?: string | null
          reason?: string
          seller_id?: string
          severity?: string
        }
        Relationships: [
          {
            foreignKeyName: "seller_strikes_issued_by_fkey"
            columns: ["issued_by"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "seller_strikes_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "browse_listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "seller_strikes_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_staff_notes"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "seller_strikes_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_totals"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "seller_strikes_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "seller_strikes_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      seller_verifications: {
        Row: {
          created_at: string
          gcash_qr_url: string | null
          gcash_reference: string | null
          government_id_url: string
          id: string
          id_type: string
          legal_age_confirmed: boolean
          review_notes: string | null
          reviewed_at: string | null
          reviewed_by: string | null
          selfie_url: string
          social_link: string
          status: string
          user_id: string
        }
        Insert: {
          created_at?: string
          gcash_qr_url?: string | null
          gcash_reference?: string | null
          government_id_url: string
          id?: string
          id_type: string
          legal_age_confirmed: boolean
          review_notes?: string | null
          reviewed_at?: string | null
          reviewed_by?: string | null
          selfie_url: string
          social_link: string
          status?: string
          user_id: string
        }
        Update: {
          created_at?: string
          gcash_qr_url?: string | null
          gcash_reference?: string | null
          government_id_url?: string
          id?: string
          id_type?: string
          legal_age_confirmed?: boolean
          review_notes?: string | null
          reviewed_at?: string | null
          reviewed_by?: string | null
          selfie_url?: string
          social_link?: string
          status?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "seller_verifications_reviewed_by_fkey"
            columns: ["reviewed_by"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "seller_verifications_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      transaction_reviews: {
        Row: {
          comment: string | null
          created_at: string
          hidden: boolean
          hidden_reason: string | null
          id: string
          reviewee_id: string
          reviewer_id: string
          reviewer_role: string
          sale_id: string
          stars: number
          tags: string[]
        }
        Insert: {
          comment?: string | null
          created_at?: string
          hidden?: boolean
          hidden_reason?: string | null
          id?: string
          reviewee_id: string
          reviewer_id: string
          reviewer_role: string
          sale_id: string
          stars: number
          tags?: string[]
        }
        Update: {
          comment?: string | null
          created_at?: string
          hidden?: boolean
          hidden_reason?: string | null
          id?: string
          reviewee_id?: string
          reviewer_id?: string
          reviewer_role?: string
          sale_id?: string
          stars?: number
          tags?: string[]
        }
        Relationships: [
          {
            foreignKeyName: "transaction_reviews_reviewee_id_fkey"
            columns: ["reviewee_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "transaction_reviews_reviewer_id_fkey"
            columns: ["reviewer_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "transaction_reviews_sale_id_fkey"
            columns: ["sale_id"]
            isOneToOne: false
            referencedRelation: "sale_staff_notes"
            referencedColumns: ["sale_id"]
          },
          {
            foreignKeyName: "transaction_reviews_sale_id_fkey"
            columns: ["sale_id"]
            isOneToOne: false
            referencedRelation: "verified_sales"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "transaction_reviews_sale_id_fkey"
            columns: ["sale_id"]
            isOneToOne: false
            referencedRelation: "verified_sales_public"
            referencedColumns: ["id"]
          },
        ]
      }
      user_interest_profile: {
        Row: {
          top_categories: string[]
          top_games: string[]
          top_sets: string[]
          total_signals: number
          updated_at: string
          user_id: string
        }
        Insert: {
          top_categories?: string[]
          top_games?: string[]
          top_sets?: string[]
          total_signals?: number
          updated_at?: string
          user_id: string
        }
        Update: {
          top_categories?: string[]
          top_games?: string[]
          top_sets?: string[]
          total_signals?: number
          updated_at?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "user_interest_profile_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: true
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      user_interest_signals: {
        Row: {
          category: string | null
          created_at: string
          game: string | null
          id: string
          meta: Json | null
          set_name: string | null
          signal_type: string
          target_id: string | null
          user_id: string
        }
        Insert: {
          category?: string | null
          created_at?: string
          game?: string | null
          id?: string
          meta?: Json | null
          set_name?: string | null
          signal_type: string
          target_id?: string | null
          user_id: string
        }
        Update: {
          category?: string | null
          created_at?: string
          game?: string | null
          id?: string
          meta?: Json | null
          set_name?: string | null
          signal_type?: string
          target_id?: string | null
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "user_interest_signals_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      user_roles: {
        Row: {
          assigned_at: string
          assigned_by: string | null
          role: string
          user_id: string
        }
        Insert: {
          assigned_at?: string
          assigned_by?: string | null
          role: string
          user_id: string
        }
        Update: {
          assigned_at?: string
          assigned_by?: string | null
          role?: string
          user_id?: string
        }
        Relationships: []
      }
      verified_sales: {
        Row: {
          admin_notes: string | null
          admin_status: string
          auction_id: string | null
          buyer_confirmed: boolean
          buyer_id: string | null
          buyer_rejected: boolean
          buyer_response_notes: string | null
          card_number: string | null
          category: string
          condition: string | null
          created_at: string
          currency: string
          excluded_at: string | null
          excluded_from_market: boolean
          final_price: number
          game: string
          id: string
          language: string | null
          listing_id: string | null
          notes: string | null
          reviewed_at: string | null
          seller_confirmed: boolean
          seller_id: string | null
          set_name: string | null
          source: string
          suspicion_flags: string[]
          title: string
          transaction_type: string
          verified_at: string | null
        }
        Insert: {
          admin_notes?: string | null
          admin_status?: string
          auction_id?: string | null
          buyer_confirmed?: boolean
          buyer_id?: string | null
          buyer_rejected?: boolean
          buyer_response_notes?: string | null
          card_number?: string | null
          category: string
          condition?: string | null
          created_at?: string
          currency?: string
          excluded_at?: string | null
          excluded_from_market?: boolean
          final_price: number
          game: string
          id?: string
          language?: string | null
          listing_id?: string | null
          notes?: string | null
          reviewed_at?: string | null
          seller_confirmed?: boolean
          seller_id?: string | null
          set_name?: string | null
          source?: string
          suspicion_flags?: string[]
          title: string
          transaction_type: string
          verified_at?: string | null
        }
        Update: {
          admin_notes?: string | null
          admin_status?: string
          auction_id?: string | null
          buyer_confirmed?: boolean
          buyer_id?: string | null
          buyer_rejected?: boolean
          buyer_response_notes?: string | null
          card_number?: string | null
          category?: string
          condition?: string | null
          created_at?: string
          currency?: string
          excluded_at?: string | null
          excluded_from_market?: boolean
          final_price?: number
          game?: string
          id?: string
          language?: string | null
          listing_id?: string | null
          notes?: string | null
          reviewed_at?: string | null
          seller_confirmed?: boolean
          seller_id?: string | null
          set_name?: string | null
          source?: string
          suspicion_flags?: string[]
          title?: string
          transaction_type?: string
          verified_at?: string | null
        }
        Relationships: [
          {
            foreignKeyName: "verified_sales_buyer_id_fkey"
            columns: ["buyer_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "verified_sales_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "browse_listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "verified_sales_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_staff_notes"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "verified_sales_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_totals"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "verified_sales_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "verified_sales_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      wishlists: {
        Row: {
          created_at: string
          id: string
          listing_id: string
          user_id: string
        }
        Insert: {
          created_at?: string
          id?: string
          listing_id: string
          user_id: string
        }
        Update: {
          created_at?: string
          id?: string
          listing_id?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "wishlists_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "browse_listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "wishlists_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_staff_notes"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "wishlists_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_totals"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "wishlists_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "wishlists_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
    }
    Views: {
      browse_listings: {
        Row: {
          bumped_at: string | null
          category: string | null
          condition: string | null
          created_at: string | null
          game: string | null
          grade: string | null
          grading_company: string | null
          id: string | null
          image_url: string | null
          is_featured: boolean | null
          is_trending: boolean | null
          language: string | null
          location: string | null
          meetup_available: boolean | null
          previous_price: number | null
          price: number | null
          price_dropped_at: string | null
          quantity_available: number | null
          rarity: string | null
          sale_confirmation_status: string | null
          search_text: string | null
          seller_display_name: string | null
          seller_id: string | null
          seller_tier: string | null
          seller_username: string | null
          seller_verified: boolean | null
          set_name: string | null
          show_sold_price: boolean | null
          sold_at: string | null
          status: string | null
          thumbnail_url: string | null
          title: string | null
          view_count: number | null
        }
        Relationships: [
          {
            foreignKeyName: "listings_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      listing_staff_notes: {
        Row: {
          admin_notes: string | null
          listing_id: string | null
        }
        Insert: {
          admin_notes?: string | null
          listing_id?: string | null
        }
        Update: {
          admin_notes?: string | null
          listing_id?: string | null
        }
        Relationships: []
      }
      listing_totals: {
        Row: {
          interested: number | null
          listing_id: string | null
          saves: number | null
        }
        Insert: {
          interested?: never
          listing_id?: string | null
          saves?: never
        }
        Update: {
          interested?: never
          listing_id?: string | null
          saves?: never
        }
        Relationships: []
      }
      sale_staff_notes: {
        Row: {
          admin_notes: string | null
          sale_id: string | null
        }
        Insert: {
          admin_notes?: string | null
          sale_id?: string | null
        }
        Update: {
          admin_notes?: string | null
          sale_id?: string | null
        }
        Relationships: []
      }
      verified_sales_public: {
        Row: {
          auction_id: string | null
          card_number: string | null
          category: string | null
          condition: string | null
          currency: string | null
          final_price: number | null
          game: string | null
          id: string | null
          language: string | null
          listing_id: string | null
          set_name: string | null
          source: string | null
          title: string | null
          transaction_type: string | null
          verified_at: string | null
        }
        Insert: {
          auction_id?: string | null
          card_number?: string | null
          category?: string | null
          condition?: string | null
          currency?: string | null
          final_price?: number | null
          game?: string | null
          id?: string | null
          language?: string | null
          listing_id?: string | null
          set_name?: string | null
          source?: string | null
          title?: string | null
          transaction_type?: string | null
          verified_at?: string | null
        }
        Update: {
          auction_id?: string | null
          card_number?: string | null
          category?: string | null
          condition?: string | null
          currency?: string | null
          final_price?: number | null
          game?: string | null
          id?: string | null
          language?: string | null
          listing_id?: string | null
          set_name?: string | null
          source?: string | null
          title?: string | null
          transaction_type?: string | null
          verified_at?: string | null
        }
        Relationships: [
          {
            foreignKeyName: "verified_sales_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "browse_listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "verified_sales_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_staff_notes"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "verified_sales_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_totals"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "verified_sales_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listings"
            referencedColumns: ["id"]
          },
        ]
      }
    }
    Functions: {
      add_listing_edit: {
        Args: { edited: string[]; history: Json }
        Returns: Json
      }
      add_seller_strike: {
        Args: {
          _listing_id?: string
          _notes?: string
          _reason: string
          _seller_id: string
          _severity: string
        }
        Returns: number
      }
      apply_repricing: {
        Args: {
          _listing_id: string
          _new_price?: number
          _new_reference?: number
          _pause_reason?: string
          _pause_status?: string
          _read_at: string
        }
        Returns: boolean
      }
      bump_listing: { Args: { _listing_id: string }; Returns: string }
      escalate_report: {
        Args: { _priority: string; _report_id: string }
        Returns: undefined
      }
      has_role: { Args: { roles: string[] }; Returns: boolean }
      increment_listing_views: {
        Args: { _listing_id: string }
        Returns: undefined
      }
      is_admin: { Args: Record<PropertyKey, never>; Returns: boolean }
      is_client_request: { Args: Record<PropertyKey, never>; Returns: boolean }
      is_staff: { Args: Record<PropertyKey, never>; Returns: boolean }
      is_super_admin: { Args: Record<PropertyKey, never>; Returns: boolean }
      log_admin_action: {
        Args: {
          _action: string
          _notes?: string
          _target_id: string
          _target_type: string
        }
        Returns: undefined
      }
      matches_saved_search: {
        Args: {
          filters: Json
          listing: Database["public"]["Tables"]["listings"]["Row"]
        }
        Returns: boolean
      }
      notify: {
        Args: {
          _body: string
          _link: string
          _listing_id?: string
          _related_user_id?: string
          _title: string
          _type: string
          _users: string[]
        }
        Returns: undefined
      }
      owns_listing_file: { Args: { name: string }; Returns: boolean }
      price_text: { Args: { amount: number }; Returns: string }
      release_expired_holds: {
        Args: Record<PropertyKey, never>
        Returns: number
      }
      reserve_listing: {
        Args: {
          _allow_backup?: boolean
          _hours: number
          _id: string
          _note?: string
          _reserved_for_username?: string
        }
        Returns: undefined
      }
      resume_auto_pricing: { Args: { _listing_id: string }; Returns: undefined }
      staff_to_notify: { Args: { roles: string[] }; Returns: string[] }
      unreserve_listing: { Args: { _id: string }; Returns: undefined }
    }
    Enums: {
      [_ in never]: never
    }
    CompositeTypes: {
      [_ in never]: never
    }
  }
}

type DatabaseWithoutInternals = Omit<Database, "__InternalSupabase">

type DefaultSchema = DatabaseWithoutInternals[Extract<keyof Database, "public">]

export type Tables<
  DefaultSchemaTableNameOrOptions extends
    | keyof (DefaultSchema["Tables"] & DefaultSchema["Views"])
    | { schema: keyof DatabaseWithoutInternals },
  TableName extends (DefaultSchemaTableNameOrOptions extends {
    schema: keyof DatabaseWithoutInternals
  }
    ? keyof (DatabaseWithoutInternals[DefaultSchemaTableNameOrOptions["schema"]]["Tables"] &
        DatabaseWithoutInternals[DefaultSchemaTableNameOrOptions["schema"]]["Views"])
    : never) = never,
> = DefaultSchemaTableNameOrOptions extends {
  schema: keyof DatabaseWithoutInternals
}
  ? (DatabaseWithoutInternals[DefaultSchemaTableNameOrOptions["schema"]]["Tables"] &
      DatabaseWithoutInternals[DefaultSchemaTableNameOrOptions["schema"]]["Views"])[TableName] extends {
      Row: infer R
    }
    ? R
    : never
  : DefaultSchemaTableNameOrOptions extends keyof (DefaultSchema["Tables"] &
        DefaultSchema["Views"])
    ? (DefaultSchema["Tables"] &
        DefaultSchema["Views"])[DefaultSchemaTableNameOrOptions] extends {
        Row: infer R
      }
      ? R
      : never
    : never

export type TablesInsert<
  DefaultSchemaTableNameOrOptions extends
    | keyof DefaultSchema["Tables"]
    | { schema: keyof DatabaseWithoutInternals },
  TableName extends (DefaultSchemaTableNameOrOptions extends {
    schema: keyof DatabaseWithoutInternals
  }
    ? keyof DatabaseWithoutInternals[DefaultSchemaTableNameOrOptions["schema"]]["Tables"]
    : never) = never,
> = DefaultSchemaTableNameOrOptions extends {
  schema: keyof DatabaseWithoutInternals
}
  ? DatabaseWithoutInternals[DefaultSchemaTableNameOrOptions["schema"]]["Tables"][TableName] extends {
      Insert: infer I
    }
    ? I
    : never
  : DefaultSchemaTableNameOrOptions extends keyof DefaultSchema["Tables"]
    ? DefaultSchema["Tables"][DefaultSchemaTableNameOrOptions] extends {
        Insert: infer I
      }
      ? I
      : never
    : never

export type TablesUpdate<
  DefaultSchemaTableNameOrOptions extends
    | keyof DefaultSchema["Tables"]
    | { schema: keyof DatabaseWithoutInternals },
  TableName extends (DefaultSchemaTableNameOrOptions extends {
    schema: keyof DatabaseWithoutInternals
  }
    ? keyof DatabaseWithoutInternals[DefaultSchemaTableNameOrOptions["schema"]]["Tables"]
    : never) = never,
> = DefaultSchemaTableNameOrOptions extends {
  schema: keyof DatabaseWithoutInternals
}
  ? DatabaseWithoutInternals[DefaultSchemaTableNameOrOptions["schema"]]["Tables"][TableName] extends {
      Update: infer U
    }
    ? U
    : never
  : DefaultSchemaTableNameOrOptions extends keyof DefaultSchema["Tables"]
    ? DefaultSchema["Tables"][DefaultSchemaTableNameOrOptions] extends {
        Update: infer U
      }
      ? U
      : never
    : never

export type Enums<
  DefaultSchemaEnumNameOrOptions extends
    | keyof DefaultSchema["Enums"]
    | { schema: keyof DatabaseWithoutInternals },
  EnumName extends (DefaultSchemaEnumNameOrOptions extends {
    schema: keyof DatabaseWithoutInternals
  }
    ? keyof DatabaseWithoutInternals[DefaultSchemaEnumNameOrOptions["schema"]]["Enums"]
    : never) = never,
> = DefaultSchemaEnumNameOrOptions extends {
  schema: keyof DatabaseWithoutInternals
}
  ? DatabaseWithoutInternals[DefaultSchemaEnumNameOrOptions["schema"]]["Enums"][EnumName]
  : DefaultSchemaEnumNameOrOptions extends keyof DefaultSchema["Enums"]
    ? DefaultSchema["Enums"][DefaultSchemaEnumNameOrOptions]
    : never

export type CompositeTypes<
  PublicCompositeTypeNameOrOptions extends
    | keyof DefaultSchema["CompositeTypes"]
    | { schema: keyof DatabaseWithoutInternals },
  CompositeTypeName extends (PublicCompositeTypeNameOrOptions extends {
    schema: keyof DatabaseWithoutInternals
  }
    ? keyof DatabaseWithoutInternals[PublicCompositeTypeNameOrOptions["schema"]]["CompositeTypes"]
    : never) = never,
> = PublicCompositeTypeNameOrOptions extends {
  schema: keyof DatabaseWithoutInternals
}
  ? DatabaseWithoutInternals[PublicCompositeTypeNameOrOptions["schema"]]["CompositeTypes"][CompositeTypeName]
  : PublicCompositeTypeNameOrOptions extends keyof DefaultSchema["CompositeTypes"]
    ? DefaultSchema["CompositeTypes"][PublicCompositeTypeNameOrOptions]
    : never

export const Constants = {
  public: {
    Enums: {},
  },
} as const
