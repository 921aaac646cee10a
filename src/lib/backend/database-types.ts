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
      ai_game_traces: {
        Row: {
          batch_id: string
          created_at: string
          final_state: NonNullable<Json>
          game_index: number
          id: string
          matchup_label: string | null
          outcome: string
          player_first: boolean
          runner_version: string
          total_turns: number
          turns: NonNullable<Json>
          winner: string | null
        }
        Insert: {
          batch_id: string
          created_at?: string
          final_state?: NonNullable<Json>
          game_index: number
          id?: string
          matchup_label?: string | null
          outcome: string
          player_first: boolean
          runner_version?: string
          total_turns: number
          turns: NonNullable<Json>
          winner?: string | null
        }
        Update: {
          batch_id?: string
          created_at?: string
          final_state?: NonNullable<Json>
          game_index?: number
          id?: string
          matchup_label?: string | null
          outcome?: string
          player_first?: boolean
          runner_version?: string
          total_turns?: number
          turns?: NonNullable<Json>
          winner?: string | null
        }
        Relationships: []
      }
      app_settings: {
        Row: {
          key: string
          value: string
        }
        Insert: {
          key: string
          value: string
        }
        Update: {
          key?: string
          value?: string
        }
        Relationships: []
      }
      auction_images: {
        Row: {
          auction_id: string
          display_order: number
          id: string
          image_url: string
          role: string
          thumbnail_url: string | null
        }
        Insert: {
          auction_id: string
          display_order: number
          id?: string
          image_url: string
          role: string
          thumbnail_url?: string | null
        }
        Update: {
          auction_id?: string
          display_order?: number
          id?: string
          image_url?: string
          role?: string
          thumbnail_url?: string | null
        }
        Relationships: [
          {
            foreignKeyName: "auction_images_auction_id_fkey"
            columns: ["auction_id"]
            isOneToOne: false
            referencedRelation: "auctions"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "auction_images_auction_id_fkey"
            columns: ["auction_id"]
            isOneToOne: false
            referencedRelation: "running_auctions"
            referencedColumns: ["id"]
          },
        ]
      }
      auction_watches: {
        Row: {
          auction_id: string
          created_at: string
          id: string
          user_id: string
        }
        Insert: {
          auction_id: string
          created_at?: string
          id?: string
          user_id: string
        }
        Update: {
          auction_id?: string
          created_at?: string
          id?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "auction_watches_auction_id_fkey"
            columns: ["auction_id"]
            isOneToOne: false
            referencedRelation: "auctions"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "auction_watches_auction_id_fkey"
            columns: ["auction_id"]
            isOneToOne: false
            referencedRelation: "running_auctions"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "auction_watches_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "auction_watches_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      auctions: {
        Row: {
          bid_count: number
          buy_now_price: number | null
          card_id: string | null
          card_number: string | null
          category: string
          condition: string
          created_at: string
          current_bid: number | null
          description: string | null
          ends_at: string
          game: string
          highest_bidder_id: string | null
          id: string
          image_url: string | null
          language: string
          location: string | null
          no_reserve: boolean
          reserve_price: number | null
          search_text: string
          seller_id: string
          set_name: string | null
          sold_price: number | null
          starting_bid: number
          status: string
          thumbnail_url: string | null
          title: string
          watch_count: number
          winner_id: string | null
        }
        Insert: {
          bid_count?: number
          buy_now_price?: number | null
          card_id?: string | null
          card_number?: string | null
          category: string
          condition: string
          created_at?: string
          current_bid?: number | null
          description?: string | null
          ends_at: string
          game: string
          highest_bidder_id?: string | null
          id?: string
          image_url?: string | null
          language: string
          location?: string | null
          no_reserve?: boolean
          reserve_price?: number | null
          search_text?: never
          seller_id: string
          set_name?: string | null
          sold_price?: number | null
          starting_bid: number
          status?: string
          thumbnail_url?: string | null
          title: string
          watch_count?: number
          winner_id?: string | null
        }
        Update: {
          bid_count?: number
          buy_now_price?: number | null
          card_id?: string | null
          card_number?: string | null
          category?: string
          condition?: string
          created_at?: string
          current_bid?: number | null
          description?: string | null
          ends_at?: string
          game?: string
          highest_bidder_id?: string | null
          id?: string
          image_url?: string | null
          language?: string
          location?: string | null
          no_reserve?: boolean
          reserve_price?: number | null
          search_text?: never
          seller_id?: string
          set_name?: string | null
          sold_price?: number | null
          starting_bid?: number
          status?: string
          thumbnail_url?: string | null
          title?: string
          watch_count?: number
          winner_id?: string | null
        }
        Relationships: [
          {
            foreignKeyName: "auctions_highest_bidder_id_fkey"
            columns: ["highest_bidder_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "auctions_highest_bidder_id_fkey"
            columns: ["highest_bidder_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "auctions_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "auctions_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "auctions_winner_id_fkey"
            columns: ["winner_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "auctions_winner_id_fkey"
            columns: ["winner_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      badge_definitions: {
        Row: {
          code: string
          description: string | null
          icon: string | null
          manual: boolean
          name: string
          tier: string
        }
        Insert: {
          code: string
          description?: string | null
          icon?: string | null
          manual?: boolean
          name: string
          tier?: string
        }
        Update: {
          code?: string
          description?: string | null
          icon?: string | null
          manual?: boolean
          name?: string
          tier?: string
        }
        Relationships: []
      }
      bids: {
        Row: {
          amount: number
          auction_id: string
          bidder_id: string
          created_at: string
          id: string
          is_buy_now: boolean
          removed: boolean
        }
        Insert: {
          amount: number
          auction_id: string
          bidder_id: string
          created_at?: string
          id?: string
          is_buy_now?: boolean
          removed?: boolean
        }
        Update: {
          amount?: number
          auction_id?: string
          bidder_id?: string
          created_at?: string
          id?: string
          is_buy_now?: boolean
          removed?: boolean
        }
        Relationships: [
          {
            foreignKeyName: "bids_auction_id_fkey"
            columns: ["auction_id"]
            isOneToOne: false
            referencedRelation: "auctions"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "bids_auction_id_fkey"
            columns: ["auction_id"]
            isOneToOne: false
            referencedRelation: "running_auctions"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "bids_bidder_id_fkey"
            columns: ["bidder_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "bids_bidder_id_fkey"
            columns: ["bidder_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      blocked_users: {
        Row: {
          blocked_id: string
          blocker_id: string
          created_at: string
          id: string
        }
        Insert: {
          blocked_id: string
          blocker_id: string
          created_at?: string
          id?: string
        }
        Update: {
          blocked_id?: string
          blocker_id?: string
          created_at?: string
          id?: string
        }
        Relationships: [
          {
            foreignKeyName: "blocked_users_blocked_id_fkey"
            columns: ["blocked_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "blocked_users_blocked_id_fkey"
            columns: ["blocked_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "blocked_users_blocker_id_fkey"
            columns: ["blocker_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "blocked_users_blocker_id_fkey"
            columns: ["blocker_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      breaker_access: {
        Row: {
          approved_at: string
          bio: string | null
          favorite_games: string[]
          user_id: string
          verified: boolean
        }
        Insert: {
          approved_at?: string
          bio?: string | null
          favorite_games?: string[]
          user_id: string
          verified?: boolean
        }
        Update: {
          approved_at?: string
          bio?: string | null
          favorite_games?: string[]
          user_id?: string
          verified?: boolean
        }
        Relationships: [
          {
            foreignKeyName: "breaker_access_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: true
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "breaker_access_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: true
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      breaker_applications: {
        Row: {
          bio: string
          breaker_name: string
          created_at: string
          follower_count: number | null
          games: string[]
          id: string
          platform: string
          profile_url: string
          review_notes: string | null
          reviewed_at: string | null
          reviewed_by: string | null
          sample_url: string | null
          status: string
          user_id: string
        }
        Insert: {
          bio: string
          breaker_name: string
          created_at?: string
          follower_count?: number | null
          games: string[]
          id?: string
          platform: string
          profile_url: string
          review_notes?: string | null
          reviewed_at?: string | null
          reviewed_by?: string | null
          sample_url?: string | null
          status?: string
          user_id: string
        }
        Update: {
          bio?: string
          breaker_name?: string
          created_at?: string
          follower_count?: number | null
          games?: string[]
          id?: string
          platform?: string
          profile_url?: string
          review_notes?: string | null
          reviewed_at?: string | null
          reviewed_by?: string | null
          sample_url?: string | null
          status?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "breaker_applications_reviewed_by_fkey"
            columns: ["reviewed_by"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "breaker_applications_reviewed_by_fkey"
            columns: ["reviewed_by"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "breaker_applications_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: true
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "breaker_applications_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: true
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      breaker_follows: {
        Row: {
          breaker_id: string
          created_at: string
          id: string
          user_id: string
        }
        Insert: {
          breaker_id: string
          created_at?: string
          id?: string
          user_id: string
        }
        Update: {
          breaker_id?: string
          created_at?: string
          id?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "breaker_follows_breaker_id_fkey"
            columns: ["breaker_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "breaker_follows_breaker_id_fkey"
            columns: ["breaker_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "breaker_follows_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "breaker_follows_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      breaks: {
        Row: {
          breaker_id: string
          created_at: string
          description: string | null
          ends_at: string
          game: string | null
          id: string
          platform: string
          starts_at: string
          status: string
          stream_url: string
          thumbnail_url: string | null
          title: string
          view_count: number
        }
        Insert: {
          breaker_id: string
          created_at?: string
          description?: string | null
          ends_at: string
          game?: string | null
          id?: string
          platform: string
          starts_at?: string
          status?: string
          stream_url: string
          thumbnail_url?: string | null
          title: string
          view_count?: number
        }
        Update: {
          breaker_id?: string
          created_at?: string
          description?: string | null
          ends_at?: string
          game?: string | null
          id?: string
          platform?: string
          starts_at?: string
          status?: string
          stream_url?: string
          thumbnail_url?: string | null
          title?: string
          view_count?: number
        }
        Relationships: [
          {
            foreignKeyName: "breaks_breaker_id_fkey"
            columns: ["breaker_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "breaks_breaker_id_fkey"
            columns: ["breaker_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      card_price_alerts: {
        Row: {
          alert_type: string
          card_code: string
          created_at: string
          currency: string
          enabled: boolean
          id: string
          is_armed: boolean
          last_trigger_price: number | null
          last_triggered_at: string | null
          move_pct: number | null
          rarity_section: string
          threshold_amount: number | null
          user_id: string
          variant_index: number
          watch_id: string | null
        }
        Insert: {
          alert_type: string
          card_code: string
          created_at?: string
          currency?: string
          enabled?: boolean
          id?: string
          is_armed?: boolean
          last_trigger_price?: number | null
          last_triggered_at?: string | null
          move_pct?: number | null
          rarity_section: string
          threshold_amount?: number | null
          user_id: string
          variant_index?: number
          watch_id?: string | null
        }
        Update: {
          alert_type?: string
          card_code?: string
          created_at?: string
          currency?: string
          enabled?: boolean
          id?: string
          is_armed?: boolean
          last_trigger_price?: number | null
          last_triggered_at?: string | null
          move_pct?: number | null
          rarity_section?: string
          threshold_amount?: number | null
          user_id?: string
          variant_index?: number
          watch_id?: string | null
        }
        Relationships: [
          {
            foreignKeyName: "card_price_alerts_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "card_price_alerts_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "card_price_alerts_watch_id_fkey"
            columns: ["watch_id"]
            isOneToOne: false
            referencedRelation: "card_watches"
            referencedColumns: ["id"]
          },
        ]
      }
      card_watches: {
        Row: {
          alert_above_php: number | null
          alert_below_php: number | null
          card_id: string | null
          card_key: string
          card_number: string | null
          created_at: string
          id: string
          name: string | null
          rarity_section: string | null
          set_code: string | null
          user_id: string
          variant_index: number | null
        }
        Insert: {
          alert_above_php?: number | null
          alert_below_php?: number | null
          card_id?: string | null
          card_key: string
          card_number?: string | null
          created_at?: string
          id?: string
          name?: string | null
          rarity_section?: string | null
          set_code?: string | null
          user_id: string
          variant_index?: number | null
        }
        Update: {
          alert_above_php?: number | null
          alert_below_php?: number | null
          card_id?: string | null
          card_key?: string
          card_number?: string | null
          created_at?: string
          id?: string
          name?: string | null
          rarity_section?: string | null
          set_code?: string | null
          user_id?: string
          variant_index?: number | null
        }
        Relationships: [
          {
            foreignKeyName: "card_watches_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "card_watches_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      deal_events: {
        Row: {
          created_at: string
          deal_id: string
          event_type: string
          id: number
          meta: NonNullable<Json>
        }
        Insert: {
          created_at?: string
          deal_id: string
          event_type: string
          id?: never
          meta?: NonNullable<Json>
        }
        Update: {
          created_at?: string
          deal_id?: string
          event_type?: string
          id?: never
          meta?: NonNullable<Json>
        }
        Relationships: [
          {
            foreignKeyName: "deal_events_deal_id_fkey"
            columns: ["deal_id"]
            isOneToOne: false
            referencedRelation: "deals"
            referencedColumns: ["id"]
          },
        ]
      }
      deals: {
        Row: {
          agreed_price: number | null
          buyer_id: string
          buyer_marked_complete: boolean
          cancel_reason: string | null
          created_at: string
          id: string
          is_sale_confirmed: boolean
          listing_id: string | null
          listing_title: string | null
          original_listing_id: string | null
          sale_id: string | null
          seller_id: string
          seller_marked_complete: boolean
          state: string
          tracking_number: string | null
          transaction_type: string
          updated_at: string
        }
        Insert: {
          agreed_price?: number | null
          buyer_id: string
          buyer_marked_complete?: boolean
          cancel_reason?: string | null
          created_at?: string
          id?: string
          is_sale_confirmed?: boolean
          listing_id?: string | null
          listing_title?: string | null
          original_listing_id?: string | null
          sale_id?: string | null
          seller_id: string
          seller_marked_complete?: boolean
          state?: string
          tracking_number?: string | null
          transaction_type?: string
          updated_at?: string
        }
        Update: {
          agreed_price?: number | null
          buyer_id?: string
          buyer_marked_complete?: boolean
          cancel_reason?: string | null
          created_at?: string
          id?: string
          is_sale_confirmed?: boolean
          listing_id?: string | null
          listing_title?: string | null
          original_listing_id?: string | null
          sale_id?: string | null
          seller_id?: string
          seller_marked_complete?: boolean
          state?: string
          tracking_number?: string | null
          transaction_type?: string
          updated_at?: string
        }
        Relationships: [
          {
            foreignKeyName: "deals_buyer_id_fkey"
            columns: ["buyer_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "deals_buyer_id_fkey"
            columns: ["buyer_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "deals_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "browse_listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "deals_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_price_limits"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "deals_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_staff_notes"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "deals_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_totals"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "deals_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "deals_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "sold_archive"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "deals_sale_id_fkey"
            columns: ["sale_id"]
            isOneToOne: false
            referencedRelation: "sale_staff_notes"
            referencedColumns: ["sale_id"]
          },
          {
            foreignKeyName: "deals_sale_id_fkey"
            columns: ["sale_id"]
            isOneToOne: false
            referencedRelation: "verified_sales"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "deals_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "deals_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      dozad_cards: {
        Row: {
          approved: boolean
          code: string
          color: string | null
          cost: number | null
          counter: number | null
          created_by: string | null
          effect: string | null
          holvane_image_url: string | null
          image_sync_error: string | null
          image_sync_status: string | null
          image_synced_at: string | null
          image_url: string | null
          keywords: string[]
          name: string
          power: number | null
          rarity: string | null
          search_text: string
          set_code: string | null
          source: string
          traits: string[]
          trigger_text: string | null
          type: string | null
          updated_at: string
        }
        Insert: {
          approved?: boolean
          code: string
          color?: string | null
          cost?: number | null
          counter?: number | null
          created_by?: string | null
          effect?: string | null
          holvane_image_url?: string | null
          image_sync_error?: string | null
          image_sync_status?: string | null
          image_synced_at?: string | null
          image_url?: string | null
          keywords?: string[]
          name: string
          power?: number | null
          rarity?: string | null
          search_text?: never
          set_code?: string | null
          source?: string
          traits?: string[]
          trigger_text?: string | null
          type?: string | null
          updated_at?: string
        }
        Update: {
          approved?: boolean
          code?: string
          color?: string | null
          cost?: number | null
          counter?: number | null
          created_by?: string | null
          effect?: string | null
          holvane_image_url?: string | null
          image_sync_error?: string | null
          image_sync_status?: string | null
          image_synced_at?: string | null
          image_url?: string | null
          keywords?: string[]
          name?: string
          power?: number | null
          rarity?: string | null
          search_text?: never
          set_code?: string | null
          source?: string
          traits?: string[]
          trigger_text?: string | null
          type?: string | null
          updated_at?: string
        }
        Relationships: [
          {
            foreignKeyName: "dozad_cards_created_by_fkey"
            columns: ["created_by"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "dozad_cards_created_by_fkey"
            columns: ["created_by"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      dozad_effect_coverage_scans: {
        Row: {
          cards_scanned: number
          coverage_pct: number
          created_by: string | null
          duration_ms: number
          fully_automated: number
          id: string
          manual: number
          partial: number
          payload: NonNullable<Json>
          scanned_at: string
          unsupported: number
        }
        Insert: {
          cards_scanned: number
          coverage_pct: number
          created_by?: string | null
          duration_ms: number
          fully_automated: number
          id?: string
          manual: number
          partial: number
          payload: NonNullable<Json>
          scanned_at?: string
          unsupported: number
        }
        Update: {
          cards_scanned?: number
          coverage_pct?: number
          created_by?: string | null
          duration_ms?: number
          fully_automated?: number
          id?: string
          manual?: number
          partial?: number
          payload?: NonNullable<Json>
          scanned_at?: string
          unsupported?: number
        }
        Relationships: []
      }
      dozad_missing_cards: {
        Row: {
          card_code: string
          id: string
          last_seen_at: string
          notes: string | null
          occurrences: number
          reported_by: string | null
          resolved_at: string | null
          resolved_by: string | null
          status: string
        }
        Insert: {
          card_code: string
          id?: string
          last_seen_at?: string
          notes?: string | null
          occurrences?: number
          reported_by?: string | null
          resolved_at?: string | null
          resolved_by?: string | null
          status?: string
        }
        Update: {
          card_code?: string
          id?: string
          last_seen_at?: string
          notes?: string | null
          occurrences?: number
          reported_by?: string | null
          resolved_at?: string | null
          resolved_by?: string | null
          status?: string
        }
        Relationships: [
          {
            foreignKeyName: "dozad_missing_cards_reported_by_fkey"
            columns: ["reported_by"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "dozad_missing_cards_reported_by_fkey"
            columns: ["reported_by"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "dozad_missing_cards_resolved_by_fkey"
            columns: ["resolved_by"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "dozad_missing_cards_resolved_by_fkey"
            columns: ["resolved_by"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      email_queue: {
        Row: {
          enqueued_at: string
          message: NonNullable<Json>
          msg_id: number
          queue: string
          read_ct: number
          visible_at: string
        }
        Insert: {
          enqueued_at?: string
          message: NonNullable<Json>
          msg_id?: never
          queue: string
          read_ct?: number
          visible_at?: string
        }
        Update: {
          enqueued_at?: string
          message?: NonNullable<Json>
          msg_id?: never
          queue?: string
          read_ct?: number
          visible_at?: string
        }
        Relationships: []
      }
      email_send_log: {
        Row: {
          created_at: string
          error_message: string | null
          id: string
          message_id: string | null
          recipient_email: string
          status: string
          template_name: string
        }
        Insert: {
          created_at?: string
          error_message?: string | null
          id?: string
          message_id?: string | null
          recipient_email: string
          status: string
          template_name: string
        }
        Update: {
          created_at?: string
          error_message?: string | null
          id?: string
          message_id?: string | null
          recipient_email?: string
          status?: string
          template_name?: string
        }
        Relationships: []
      }
      email_send_state: {
        Row: {
          auth_email_ttl_minutes: number | null
          batch_size: number | null
          id: number
          retry_after_until: string | null
          send_delay_ms: number | null
          transactional_email_ttl_minutes: number | null
          updated_at: string
        }
        Insert: {
          auth_email_ttl_minutes?: number | null
          batch_size?: number | null
          id?: number
          retry_after_until?: string | null
          send_delay_ms?: number | null
          transactional_email_ttl_minutes?: number | null
          updated_at?: string
        }
        Update: {
          auth_email_ttl_minutes?: number | null
          batch_size?: number | null
          id?: number
          retry_after_until?: string | null
          send_delay_ms?: number | null
          transactional_email_ttl_minutes?: number | null
          updated_at?: string
        }
        Relationships: []
      }
      event_reports: {
        Row: {
          created_at: string
          event_id: string
          id: string
          reason: string
          reporter_id: string
        }
        Insert: {
          created_at?: string
          event_id: string
          id?: string
          reason: string
          reporter_id: string
        }
        Update: {
          created_at?: string
          event_id?: string
          id?: string
          reason?: string
          reporter_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "event_reports_event_id_fkey"
            columns: ["event_id"]
            isOneToOne: false
            referencedRelation: "events"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "event_reports_reporter_id_fkey"
            columns: ["reporter_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "event_reports_reporter_id_fkey"
            columns: ["reporter_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      events: {
        Row: {
          city: string | null
          created_at: string
          description: string | null
          ends_at: string | null
          entry_fee: number | null
          event_type: string
          external_url: string | null
          id: string
          organizer_id: string
          region: string
          starts_at: string
          status: string
          title: string
          venue: string | null
        }
        Insert: {
          city?: string | null
          created_at?: string
          description?: string | null
          ends_at?: string | null
          entry_fee?: number | null
          event_type: string
          external_url?: string | null
          id?: string
          organizer_id: string
          region: string
          starts_at: string
          status?: string
          title: string
          venue?: string | null
        }
        Update: {
          city?: string | null
          created_at?: string
          description?: string | null
          ends_at?: string | null
          entry_fee?: number | null
          event_type?: string
          external_url?: string | null
          id?: string
          organizer_id?: string
          region?: string
          starts_at?: string
          status?: string
          title?: string
          venue?: string | null
        }
        Relationships: [
          {
            foreignKeyName: "events_organizer_id_fkey"
            columns: ["organizer_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "events_organizer_id_fkey"
            columns: ["organizer_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      first_contacts: {
        Row: {
          answered_at: string | null
          recipient_id: string
          sender_id: string
          sent_at: string
        }
        Insert: {
          answered_at?: string | null
          recipient_id: string
          sender_id: string
          sent_at: string
        }
        Update: {
          answered_at?: string | null
          recipient_id?: string
          sender_id?: string
          sent_at?: string
        }
        Relationships: [
          {
            foreignKeyName: "first_contacts_recipient_id_fkey"
            columns: ["recipient_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "first_contacts_recipient_id_fkey"
            columns: ["recipient_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "first_contacts_sender_id_fkey"
            columns: ["sender_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "first_contacts_sender_id_fkey"
            columns: ["sender_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      gundam_yuyutei_prices: {
        Row: {
          card_code: string
          card_name_jp: string | null
          id: string
          is_parallel: boolean
          is_reprint: boolean
          last_synced_at: string | null
          price_jpy: number | null
          rarity_normalized: string | null
          rarity_section: string
          raw_payload: Json | null
          search_text: string
          set_code: string | null
          source_url: string
          stock_text: string | null
          sync_status: string | null
          yuyutei_image_url: string | null
          yuyutei_product_url: string | null
          yuyutei_tile_fingerprint: string | null
          yuyutei_variant_index: number
        }
        Insert: {
          card_code: string
          card_name_jp?: string | null
          id?: string
          is_parallel?: boolean
          is_reprint?: never
          last_synced_at?: string | null
          price_jpy?: number | null
          rarity_normalized?: string | null
          rarity_section: string
          raw_payload?: Json | null
          search_text?: never
          set_code?: string | null
          source_url: string
          stock_text?: string | null
          sync_status?: string | null
          yuyutei_image_url?: string | null
          yuyutei_product_url?: string | null
          yuyutei_tile_fingerprint?: string | null
          yuyutei_variant_index?: number
        }
        Update: {
          card_code?: string
          card_name_jp?: string | null
          id?: string
          is_parallel?: boolean
          is_reprint?: never
          last_synced_at?: string | null
          price_jpy?: number | null
          rarity_normalized?: string | null
          rarity_section?: string
          raw_payload?: Json | null
          search_text?: never
          set_code?: string | null
          source_url?: string
          stock_text?: string | null
          sync_status?: string | null
          yuyutei_image_url?: string | null
          yuyutei_product_url?: string | null
          yuyutei_tile_fingerprint?: string | null
          yuyutei_variant_index?: number
        }
        Relationships: []
      }
      gundam_yuyutei_sets: {
        Row: {
          id: string
          is_active: boolean
          last_attempted_sync_at: string | null
          last_distinct_card_codes: number | null
          last_duplicates_skipped: number | null
          last_error: string | null
          last_failed: number | null
          last_imported: number | null
          last_sections_detected: string[] | null
          last_successful_imported: number | null
          last_successful_sync_at: string | null
          last_sync_at: string | null
          last_sync_status: string | null
          last_tiles_found: number | null
          last_unmatched: number | null
          last_valid_reprint_rows: number | null
          last_variant_rows_preserved: number | null
          last_widget_rows_skipped: number | null
          set_code: string
          set_name: string | null
          yuyutei_url: string
        }
        Insert: {
          id?: string
          is_active?: boolean
          last_attempted_sync_at?: string | null
          last_distinct_card_codes?: number | null
          last_duplicates_skipped?: number | null
          last_error?: string | null
          last_failed?: number | null
          last_imported?: number | null
          last_sections_detected?: string[] | null
          last_successful_imported?: number | null
          last_successful_sync_at?: string | null
          last_sync_at?: string | null
          last_sync_status?: string | null
          last_tiles_found?: number | null
          last_unmatched?: number | null
          last_valid_reprint_rows?: number | null
          last_variant_rows_preserved?: number | null
          last_widget_rows_skipped?: number | null
          set_code: string
          set_name?: string | null
          yuyutei_url: string
        }
        Update: {
          id?: string
          is_active?: boolean
          last_attempted_sync_at?: string | null
          last_distinct_card_codes?: number | null
          last_duplicates_skipped?: number | null
          last_error?: string | null
          last_failed?: number | null
          last_imported?: number | null
          last_sections_detected?: string[] | null
          last_successful_imported?: number | null
          last_successful_sync_at?: string | null
          last_sync_at?: string | null
          last_sync_status?: string | null
          last_tiles_found?: number | null
          last_unmatched?: number | null
          last_valid_reprint_rows?: number | null
          last_variant_rows_preserved?: number | null
          last_widget_rows_skipped?: number | null
          set_code?: string
          set_name?: string | null
          yuyutei_url?: string
        }
        Relationships: []
      }
      gundam_yuyutei_settings: {
        Row: {
          auto_sync_in_progress: boolean
          auto_sync_interval: string
          auto_sync_started_at: string | null
          auto_sync_status: string | null
          id: boolean
          last_auto_sync_at: string | null
          last_auto_sync_error: string | null
          max_sets_per_run: number
          next_auto_sync_at: string | null
          updated_at: string
          updated_by: string | null
        }
        Insert: {
          auto_sync_in_progress?: boolean
          auto_sync_interval?: string
          auto_sync_started_at?: string | null
          auto_sync_status?: string | null
          id?: boolean
          last_auto_sync_at?: string | null
          last_auto_sync_error?: string | null
          max_sets_per_run?: number
          next_auto_sync_at?: string | null
          updated_at?: string
          updated_by?: string | null
        }
        Update: {
          auto_sync_in_progress?: boolean
          auto_sync_interval?: string
          auto_sync_started_at?: string | null
          auto_sync_status?: string | null
          id?: boolean
          last_auto_sync_at?: string | null
          last_auto_sync_error?: string | null
          max_sets_per_run?: number
          next_auto_sync_at?: string | null
          updated_at?: string
          updated_by?: string | null
        }
        Relationships: [
          {
            foreignKeyName: "gundam_yuyutei_settings_updated_by_fkey"
            columns: ["updated_by"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "gundam_yuyutei_settings_updated_by_fkey"
            columns: ["updated_by"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      gundam_yuyutei_sync_jobs: {
        Row: {
          cards_found: number
          created_at: string
          distinct_card_codes: number | null
          duplicates_skipped: number
          error_message: string | null
          failed: number
          id: string
          imported: number
          ran_by: string | null
          sections_detected: string[]
          set_code: string
          source_url: string | null
          status: string
          unmatched: number
          valid_reprint_rows: number | null
          variant_rows_preserved: number | null
          widget_rows_skipped: number | null
        }
        Insert: {
          cards_found?: number
          created_at?: string
          distinct_card_codes?: number | null
          duplicates_skipped?: number
          error_message?: string | null
          failed?: number
          id?: string
          imported?: number
          ran_by?: string | null
          sections_detected?: string[]
          set_code: string
          source_url?: string | null
          status: string
          unmatched?: number
          valid_reprint_rows?: number | null
          variant_rows_preserved?: number | null
          widget_rows_skipped?: number | null
        }
        Update: {
          cards_found?: number
          created_at?: string
          distinct_card_codes?: number | null
          duplicates_skipped?: number
          error_message?: string | null
          failed?: number
          id?: string
          imported?: number
          ran_by?: string | null
          sections_detected?: string[]
          set_code?: string
          source_url?: string | null
          status?: string
          unmatched?: number
          valid_reprint_rows?: number | null
          variant_rows_preserved?: number | null
          widget_rows_skipped?: number | null
        }
        Relationships: []
      }
      holvane_fx_rates: {
        Row: {
          base_currency: string
          last_error: string | null
          last_status: string | null
          quote_currency: string
          rate: number
          source: string | null
          synced_at: string | null
        }
        Insert: {
          base_currency: string
          last_error?: string | null
          last_status?: string | null
          quote_currency: string
          rate: number
          source?: string | null
          synced_at?: string | null
        }
        Update: {
          base_currency?: string
          last_error?: string | null
          last_status?: string | null
          quote_currency?: string
          rate?: number
          source?: string | null
          synced_at?: string | null
        }
        Relationships: []
      }
      insight_grading_upside_results: {
        Row: {
          card_name: string | null
          card_number: string | null
          category: string
          confidence: string
          estimated_net_upside_php: number
          estimated_total_cost_php: number
          estimated_upside_percent: number
          expansion_code: string | null
          expansion_name: string | null
          grading_cost_php: number
          holvane_card_id: string | null
          image_url: string | null
          language: string | null
          multiplier: number
          notes: string | null
          psa10_last_synced_at: string | null
          psa10_reference_php: number
          psa10_reference_usd: number
          rank: number
          rarity: string | null
          raw_last_synced_at: string | null
          raw_reference_php: number
          raw_reference_usd: number
          run_id: string
          scrydex_card_id: string
          selling_fee_percent: number
          selling_fee_php: number
          shipping_handling_php: number
          variant: string | null
        }
        Insert: {
          card_name?: string | null
          card_number?: string | null
          category: string
          confidence: string
          estimated_net_upside_php: number
          estimated_total_cost_php: number
          estimated_upside_percent: number
          expansion_code?: string | null
          expansion_name?: string | null
          grading_cost_php?: number
          holvane_card_id?: string | null
          image_url?: string | null
          language?: string | null
          multiplier: number
          notes?: string | null
          psa10_last_synced_at?: string | null
          psa10_reference_php: number
          psa10_reference_usd: number
          rank: number
          rarity?: string | null
          raw_last_synced_at?: string | null
          raw_reference_php: number
          raw_reference_usd: number
          run_id: string
          scrydex_card_id: string
          selling_fee_percent?: number
          selling_fee_php?: number
          shipping_handling_php?: number
          variant?: string | null
        }
        Update: {
          card_name?: string | null
          card_number?: string | null
          category?: string
          confidence?: string
          estimated_net_upside_php?: number
          estimated_total_cost_php?: number
          estimated_upside_percent?: number
          expansion_code?: string | null
          expansion_name?: string | null
          grading_cost_php?: number
          holvane_card_id?: string | null
          image_url?: string | null
          language?: string | null
          multiplier?: number
          notes?: string | null
          psa10_last_synced_at?: string | null
          psa10_reference_php?: number
          psa10_reference_usd?: number
          rank?: number
          rarity?: string | null
          raw_last_synced_at?: string | null
          raw_reference_php?: number
          raw_reference_usd?: number
          run_id?: string
          scrydex_card_id?: string
          selling_fee_percent?: number
          selling_fee_php?: number
          shipping_handling_php?: number
          variant?: string | null
        }
        Relationships: [
          {
            foreignKeyName: "insight_grading_upside_results_run_id_fkey"
            columns: ["run_id"]
            isOneToOne: false
            referencedRelation: "insight_grading_upside_runs"
            referencedColumns: ["id"]
          },
        ]
      }
      insight_grading_upside_runs: {
        Row: {
          cards_eligible: number
          cards_excluded: number
          cards_scanned: number
          category: string
          error_message: string | null
          exclusion_breakdown: Json | null
          finished_at: string | null
          fx_rate: number | null
          id: string
          results_count: number
          settings_snapshot: Json | null
          started_at: string
          status: string
        }
        Insert: {
          cards_eligible?: number
          cards_excluded?: number
          cards_scanned?: number
          category: string
          error_message?: string | null
          exclusion_breakdown?: Json | null
          finished_at?: string | null
          fx_rate?: number | null
          id?: string
          results_count?: number
          settings_snapshot?: Json | null
          started_at?: string
          status?: string
        }
        Update: {
          cards_eligible?: number
          cards_excluded?: number
          cards_scanned?: number
          category?: string
          error_message?: string | null
          exclusion_breakdown?: Json | null
          finished_at?: string | null
          fx_rate?: number | null
          id?: string
          results_count?: number
          settings_snapshot?: Json | null
          started_at?: string
          status?: string
        }
        Relationships: []
      }
      insight_grading_upside_settings: {
        Row: {
          hidden_low_confidence_visibility: string | null
          hidden_max_raw_php: number | null
          hidden_max_results: number | null
          hidden_min_net_upside_php: number | null
          hidden_min_psa10_php: number | null
          hidden_min_raw_php: number | null
          hidden_published_run_id: string | null
          hidden_ranking_method: string | null
          id: boolean
          low_confidence_visibility: string | null
          max_results: number | null
          min_net_upside_php: number | null
          min_psa10_php: number | null
          min_raw_php: number | null
          published_run_id: string | null
          ranking_method: string | null
          scope: string | null
          stale_days: number | null
          updated_at: string
          visibility: string | null
        }
        Insert: {
          hidden_low_confidence_visibility?: string | null
          hidden_max_raw_php?: number | null
          hidden_max_results?: number | null
          hidden_min_net_upside_php?: number | null
          hidden_min_psa10_php?: number | null
          hidden_min_raw_php?: number | null
          hidden_published_run_id?: string | null
          hidden_ranking_method?: string | null
          id?: boolean
          low_confidence_visibility?: string | null
          max_results?: number | null
          min_net_upside_php?: number | null
          min_psa10_php?: number | null
          min_raw_php?: number | null
          published_run_id?: string | null
          ranking_method?: string | null
          scope?: string | null
          stale_days?: number | null
          updated_at?: string
          visibility?: string | null
        }
        Update: {
          hidden_low_confidence_visibility?: string | null
          hidden_max_raw_php?: number | null
          hidden_max_results?: number | null
          hidden_min_net_upside_php?: number | null
          hidden_min_psa10_php?: number | null
          hidden_min_raw_php?: number | null
          hidden_published_run_id?: string | null
          hidden_ranking_method?: string | null
          id?: boolean
          low_confidence_visibility?: string | null
          max_results?: number | null
          min_net_upside_php?: number | null
          min_psa10_php?: number | null
          min_raw_php?: number | null
          published_run_id?: string | null
          ranking_method?: string | null
          scope?: string | null
          stale_days?: number | null
          updated_at?: string
          visibility?: string | null
        }
        Relationships: [
          {
            foreignKeyName: "insight_grading_upside_settings_hidden_published_run_id_fkey"
            columns: ["hidden_published_run_id"]
            isOneToOne: false
            referencedRelation: "insight_grading_upside_runs"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "insight_grading_upside_settings_published_run_id_fkey"
            columns: ["published_run_id"]
            isOneToOne: false
            referencedRelation: "insight_grading_upside_runs"
            referencedColumns: ["id"]
          },
        ]
      }
      lf_follows: {
        Row: {
          created_at: string
          id: string
          lf_post_id: string
          told_at: string | null
          user_id: string
        }
        Insert: {
          created_at?: string
          id?: string
          lf_post_id: string
          told_at?: string | null
          user_id: string
        }
        Update: {
          created_at?: string
          id?: string
          lf_post_id?: string
          told_at?: string | null
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "lf_follows_lf_post_id_fkey"
            columns: ["lf_post_id"]
            isOneToOne: false
            referencedRelation: "lf_posts"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "lf_follows_lf_post_id_fkey"
            columns: ["lf_post_id"]
            isOneToOne: false
            referencedRelation: "open_lf_posts"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "lf_follows_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "lf_follows_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      lf_posts: {
        Row: {
          bounty_active: boolean
          budget_max: number | null
          budget_min: number | null
          cash_ready: boolean
          category: string
          created_at: string
          description: string | null
          game: string
          id: string
          language: string
          location: string | null
          meetup_available: boolean
          only_views_changed: boolean
          preferred_condition: string | null
          preferred_grade: string | null
          preferred_grading_company: string | null
          reference_image_url: string | null
          shipping_accepted: boolean
          status: string
          title: string
          updated_at: string
          urgent: boolean
          user_id: string
          view_count: number
        }
        Insert: {
          bounty_active?: boolean
          budget_max?: number | null
          budget_min?: number | null
          cash_ready?: boolean
          category: string
          created_at?: string
          description?: string | null
          game: string
          id?: string
          language?: string
          location?: string | null
          meetup_available?: boolean
          only_views_changed?: boolean
          preferred_condition?: string | null
          preferred_grade?: string | null
          preferred_grading_company?: string | null
          reference_image_url?: string | null
          shipping_accepted?: boolean
          status?: string
          title: string
          updated_at?: string
          urgent?: boolean
          user_id: string
          view_count?: number
        }
        Update: {
          bounty_active?: boolean
          budget_max?: number | null
          budget_min?: number | null
          cash_ready?: boolean
          category?: string
          created_at?: string
          description?: string | null
          game?: string
          id?: string
          language?: string
          location?: string | null
          meetup_available?: boolean
          only_views_changed?: boolean
          preferred_condition?: string | null
          preferred_grade?: string | null
          preferred_grading_company?: string | null
          reference_image_url?: string | null
          shipping_accepted?: boolean
          status?: string
          title?: string
          updated_at?: string
          urgent?: boolean
          user_id?: string
          view_count?: number
        }
        Relationships: [
          {
            foreignKeyName: "lf_posts_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "lf_posts_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      lf_saves: {
        Row: {
          created_at: string
          id: string
          lf_post_id: string
          user_id: string
        }
        Insert: {
          created_at?: string
          id?: string
          lf_post_id: string
          user_id: string
        }
        Update: {
          created_at?: string
          id?: string
          lf_post_id?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "lf_saves_lf_post_id_fkey"
            columns: ["lf_post_id"]
            isOneToOne: false
            referencedRelation: "lf_posts"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "lf_saves_lf_post_id_fkey"
            columns: ["lf_post_id"]
            isOneToOne: false
            referencedRelation: "open_lf_posts"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "lf_saves_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "lf_saves_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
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
            referencedRelation: "listing_price_limits"
            referencedColumns: ["listing_id"]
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
          {
            foreignKeyName: "listing_images_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "sold_archive"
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
            referencedRelation: "listing_price_limits"
            referencedColumns: ["listing_id"]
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
            foreignKeyName: "listing_interest_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "sold_archive"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "listing_interest_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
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
            referencedRelation: "listing_price_limits"
            referencedColumns: ["listing_id"]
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
            foreignKeyName: "listing_price_history_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "sold_archive"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "listing_price_history_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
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
          card_id: string | null
          card_name: string | null
          card_number: string | null
          card_set: string | null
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
          listed_at: string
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
          market_reference_variant_key: string | null
          maya_accepted: boolean
          meetup_available: boolean
          meetup_locations: string[]
          only_views_changed: boolean
          past_rejection_reason: string | null
          picked_card: string | null
          picked_game: string | null
          previous_price: number | null
          price: number
          price_anomaly_score: number | null
          price_dropped_at: string | null
          price_raised_at: string | null
          pricing_mode: string
          print: string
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
          seller_active_at: string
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
          card_id?: string | null
          card_name?: string | null
          card_number?: string | null
          card_set?: string | null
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
          listed_at?: never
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
          market_reference_variant_key?: string | null
          maya_accepted?: boolean
          meetup_available?: boolean
          meetup_locations?: string[]
          only_views_changed?: boolean
          past_rejection_reason?: string | null
          picked_card?: string | null
          picked_game?: string | null
          previous_price?: number | null
          price: number
          price_anomaly_score?: number | null
          price_dropped_at?: string | null
          price_raised_at?: string | null
          pricing_mode?: string
          print?: string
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
          seller_active_at?: string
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
          card_id?: string | null
          card_name?: string | null
          card_number?: string | null
          card_set?: string | null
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
          listed_at?: never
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
          market_reference_variant_key?: string | null
          maya_accepted?: boolean
          meetup_available?: boolean
          meetup_locations?: string[]
          only_views_changed?: boolean
          past_rejection_reason?: string | null
          picked_card?: string | null
          picked_game?: string | null
          previous_price?: number | null
          price?: number
          price_anomaly_score?: number | null
          price_dropped_at?: string | null
          price_raised_at?: string | null
          pricing_mode?: string
          print?: string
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
          seller_active_at?: string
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
            referencedRelation: "listing_price_limits"
            referencedColumns: ["listing_id"]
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
            foreignKeyName: "listings_is_duplicate_of_fkey"
            columns: ["is_duplicate_of"]
            isOneToOne: false
            referencedRelation: "sold_archive"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "listings_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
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
      lorcana_scrydex_cards: {
        Row: {
          abilities: Json | null
          artists: Json | null
          cost: string | null
          expansion: NonNullable<Json>
          expansion_code: string | null
          expansion_id: string | null
          expansion_name: string | null
          expansion_sort_order: number | null
          flavor_text: string | null
          images: Json | null
          ink_types: Json | null
          inkwell: boolean | null
          keywords: Json | null
          language: string | null
          language_code: string | null
          last_synced_at: string | null
          legalities: Json | null
          lore_value: string | null
          name: string | null
          number: string | null
          rarity: string | null
          raw_payload: Json | null
          rules: Json | null
          scrydex_id: string
          search_text: string
          source: string | null
          strength: string | null
          subtypes: Json | null
          supertype: string | null
          variants: Json | null
          version: string | null
          willpower: string | null
        }
        Insert: {
          abilities?: Json | null
          artists?: Json | null
          cost?: string | null
          expansion?: NonNullable<Json>
          expansion_code?: string | null
          expansion_id?: string | null
          expansion_name?: string | null
          expansion_sort_order?: number | null
          flavor_text?: string | null
          images?: Json | null
          ink_types?: Json | null
          inkwell?: boolean | null
          keywords?: Json | null
          language?: string | null
          language_code?: string | null
          last_synced_at?: string | null
          legalities?: Json | null
          lore_value?: string | null
          name?: string | null
          number?: string | null
          rarity?: string | null
          raw_payload?: Json | null
          rules?: Json | null
          scrydex_id: string
          search_text?: never
          source?: string | null
          strength?: string | null
          subtypes?: Json | null
          supertype?: string | null
          variants?: Json | null
          version?: string | null
          willpower?: string | null
        }
        Update: {
          abilities?: Json | null
          artists?: Json | null
          cost?: string | null
          expansion?: NonNullable<Json>
          expansion_code?: string | null
          expansion_id?: string | null
          expansion_name?: string | null
          expansion_sort_order?: number | null
          flavor_text?: string | null
          images?: Json | null
          ink_types?: Json | null
          inkwell?: boolean | null
          keywords?: Json | null
          language?: string | null
          language_code?: string | null
          last_synced_at?: string | null
          legalities?: Json | null
          lore_value?: string | null
          name?: string | null
          number?: string | null
          rarity?: string | null
          raw_payload?: Json | null
          rules?: Json | null
          scrydex_id?: string
          search_text?: never
          source?: string | null
          strength?: string | null
          subtypes?: Json | null
          supertype?: string | null
          variants?: Json | null
          version?: string | null
          willpower?: string | null
        }
        Relationships: []
      }
      lorcana_scrydex_expansions: {
        Row: {
          code: string | null
          expansion_id: string
          language: string | null
          language_code: string | null
          last_attempted_sync_at: string | null
          last_error: string | null
          last_synced_at: string | null
          logo: string | null
          name: string | null
          printed_total: number | null
          raw_payload: Json | null
          release_date: string | null
          total: number | null
          type: string | null
        }
        Insert: {
          code?: string | null
          expansion_id: string
          language?: string | null
          language_code?: string | null
          last_attempted_sync_at?: string | null
          last_error?: string | null
          last_synced_at?: string | null
          logo?: string | null
          name?: string | null
          printed_total?: number | null
          raw_payload?: Json | null
          release_date?: string | null
          total?: number | null
          type?: string | null
        }
        Update: {
          code?: string | null
          expansion_id?: string
          language?: string | null
          language_code?: string | null
          last_attempted_sync_at?: string | null
          last_error?: string | null
          last_synced_at?: string | null
          logo?: string | null
          name?: string | null
          printed_total?: number | null
          raw_payload?: Json | null
          release_date?: string | null
          total?: number | null
          type?: string | null
        }
        Relationships: []
      }
      lorcana_scrydex_prices: {
        Row: {
          company: string
          condition: string
          currency: string
          expansion_id: string | null
          grade: string
          id: string
          is_error: boolean
          is_perfect: boolean
          is_signed: boolean
          last_synced_at: string | null
          low_usd: number | null
          market_usd: number | null
          price_type: string
          raw_payload: Json | null
          scrydex_card_id: string
          trend_1d_percent_change: number | null
          trend_1d_price_change: number | null
          trend_7d_percent_change: number | null
          trend_7d_price_change: number | null
          variant_name: string
        }
        Insert: {
          company?: string
          condition?: string
          currency?: string
          expansion_id?: string | null
          grade?: string
          id?: string
          is_error?: boolean
          is_perfect?: boolean
          is_signed?: boolean
          last_synced_at?: string | null
          low_usd?: number | null
          market_usd?: number | null
          price_type?: string
          raw_payload?: Json | null
          scrydex_card_id: string
          trend_1d_percent_change?: number | null
          trend_1d_price_change?: number | null
          trend_7d_percent_change?: number | null
          trend_7d_price_change?: number | null
          variant_name?: string
        }
        Update: {
          company?: string
          condition?: string
          currency?: string
          expansion_id?: string | null
          grade?: string
          id?: string
          is_error?: boolean
          is_perfect?: boolean
          is_signed?: boolean
          last_synced_at?: string | null
          low_usd?: number | null
          market_usd?: number | null
          price_type?: string
          raw_payload?: Json | null
          scrydex_card_id?: string
          trend_1d_percent_change?: number | null
          trend_1d_price_change?: number | null
          trend_7d_percent_change?: number | null
          trend_7d_price_change?: number | null
          variant_name?: string
        }
        Relationships: []
      }
      lorcana_scrydex_sync_jobs: {
        Row: {
          cards_found: number
          cards_imported: number
          created_at: string
          credits_estimated: number
          dry_run: boolean
          error_message: string | null
          expansion_id: string | null
          finished_at: string | null
          id: string
          job_type: string
          prices_imported: number
          raw_summary: Json | null
          scrydex_card_id: string | null
          started_at: string | null
          status: string
        }
        Insert: {
          cards_found?: number
          cards_imported?: number
          created_at?: string
          credits_estimated?: number
          dry_run?: boolean
          error_message?: string | null
          expansion_id?: string | null
          finished_at?: string | null
          id?: string
          job_type: string
          prices_imported?: number
          raw_summary?: Json | null
          scrydex_card_id?: string | null
          started_at?: string | null
          status: string
        }
        Update: {
          cards_found?: number
          cards_imported?: number
          created_at?: string
          credits_estimated?: number
          dry_run?: boolean
          error_message?: string | null
          expansion_id?: string | null
          finished_at?: string | null
          id?: string
          job_type?: string
          prices_imported?: number
          raw_summary?: Json | null
          scrydex_card_id?: string | null
          started_at?: string | null
          status?: string
        }
        Relationships: []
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
            referencedRelation: "listing_price_limits"
            referencedColumns: ["listing_id"]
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
            foreignKeyName: "messages_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "sold_archive"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "messages_offer_id_fkey"
            columns: ["offer_id"]
            isOneToOne: false
            referencedRelation: "offers"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "messages_recipient_id_fkey"
            columns: ["recipient_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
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
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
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
      meta_coverage_reports: {
        Row: {
          avg_coverage_pct: number
          batch_name: string
          created_at: string
          created_by: string | null
          deck_count: number
          id: string
          lowest_confidence_deck: string | null
          payload: NonNullable<Json>
          top_unsupported_card: string | null
        }
        Insert: {
          avg_coverage_pct: number
          batch_name: string
          created_at?: string
          created_by?: string | null
          deck_count: number
          id?: string
          lowest_confidence_deck?: string | null
          payload: NonNullable<Json>
          top_unsupported_card?: string | null
        }
        Update: {
          avg_coverage_pct?: number
          batch_name?: string
          created_at?: string
          created_by?: string | null
          deck_count?: number
          id?: string
          lowest_confidence_deck?: string | null
          payload?: NonNullable<Json>
          top_unsupported_card?: string | null
        }
        Relationships: []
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
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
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
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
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
            referencedRelation: "listing_price_limits"
            referencedColumns: ["listing_id"]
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
            foreignKeyName: "notifications_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "sold_archive"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "notifications_related_user_id_fkey"
            columns: ["related_user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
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
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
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
      offers: {
        Row: {
          amount: number
          buyer_id: string
          created_at: string
          from_role: string
          id: string
          item_hash: string | null
          listing_id: string | null
          listing_title: string | null
          message: string | null
          original_listing_id: string | null
          parent_offer_id: string | null
          seller_id: string
          status: string
        }
        Insert: {
          amount: number
          buyer_id: string
          created_at?: string
          from_role: string
          id?: string
          item_hash?: string | null
          listing_id?: string | null
          listing_title?: string | null
          message?: string | null
          original_listing_id?: string | null
          parent_offer_id?: string | null
          seller_id: string
          status?: string
        }
        Update: {
          amount?: number
          buyer_id?: string
          created_at?: string
          from_role?: string
          id?: string
          item_hash?: string | null
          listing_id?: string | null
          listing_title?: string | null
          message?: string | null
          original_listing_id?: string | null
          parent_offer_id?: string | null
          seller_id?: string
          status?: string
        }
        Relationships: [
          {
            foreignKeyName: "offers_buyer_id_fkey"
            columns: ["buyer_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "offers_buyer_id_fkey"
            columns: ["buyer_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "offers_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "browse_listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "offers_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_price_limits"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "offers_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_staff_notes"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "offers_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_totals"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "offers_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "offers_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "sold_archive"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "offers_parent_offer_id_fkey"
            columns: ["parent_offer_id"]
            isOneToOne: false
            referencedRelation: "offers"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "offers_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "offers_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      op_en_scrydex_cards: {
        Row: {
          attribute: Json | null
          colors: Json | null
          expansion: NonNullable<Json>
          expansion_code: string | null
          expansion_id: string | null
          expansion_name: string | null
          expansion_sort_order: number | null
          id: string
          images: Json | null
          language: string | null
          language_code: string | null
          last_synced_at: string | null
          life: string | null
          name: string | null
          number: string | null
          power: string | null
          printed_number: string | null
          printings: Json | null
          rarity: string | null
          rarity_code: string | null
          raw_payload: Json | null
          rules: Json | null
          scrydex_id: string
          subtypes: Json | null
          tags: Json | null
          type: string | null
          variants: Json | null
        }
        Insert: {
          attribute?: Json | null
          colors?: Json | null
          expansion?: NonNullable<Json>
          expansion_code?: string | null
          expansion_id?: string | null
          expansion_name?: string | null
          expansion_sort_order?: number | null
          id?: string
          images?: Json | null
          language?: string | null
          language_code?: string | null
          last_synced_at?: string | null
          life?: string | null
          name?: string | null
          number?: string | null
          power?: string | null
          printed_number?: string | null
          printings?: Json | null
          rarity?: string | null
          rarity_code?: string | null
          raw_payload?: Json | null
          rules?: Json | null
          scrydex_id: string
          subtypes?: Json | null
          tags?: Json | null
          type?: string | null
          variants?: Json | null
        }
        Update: {
          attribute?: Json | null
          colors?: Json | null
          expansion?: NonNullable<Json>
          expansion_code?: string | null
          expansion_id?: string | null
          expansion_name?: string | null
          expansion_sort_order?: number | null
          id?: string
          images?: Json | null
          language?: string | null
          language_code?: string | null
          last_synced_at?: string | null
          life?: string | null
          name?: string | null
          number?: string | null
          power?: string | null
          printed_number?: string | null
          printings?: Json | null
          rarity?: string | null
          rarity_code?: string | null
          raw_payload?: Json | null
          rules?: Json | null
          scrydex_id?: string
          subtypes?: Json | null
          tags?: Json | null
          type?: string | null
          variants?: Json | null
        }
        Relationships: []
      }
      op_en_scrydex_expansions: {
        Row: {
          code: string | null
          expansion_id: string
          id: string
          language: string | null
          language_code: string | null
          last_attempted_sync_at: string | null
          last_error: string | null
          last_synced_at: string | null
          logo: string | null
          name: string | null
          printed_total: number | null
          raw_payload: Json | null
          release_date: string | null
          total: number | null
          total_unique_variants: number | null
          type: string | null
        }
        Insert: {
          code?: string | null
          expansion_id: string
          id?: string
          language?: string | null
          language_code?: string | null
          last_attempted_sync_at?: string | null
          last_error?: string | null
          last_synced_at?: string | null
          logo?: string | null
          name?: string | null
          printed_total?: number | null
          raw_payload?: Json | null
          release_date?: string | null
          total?: number | null
          total_unique_variants?: number | null
          type?: string | null
        }
        Update: {
          code?: string | null
          expansion_id?: string
          id?: string
          language?: string | null
          language_code?: string | null
          last_attempted_sync_at?: string | null
          last_error?: string | null
          last_synced_at?: string | null
          logo?: string | null
          name?: string | null
          printed_total?: number | null
          raw_payload?: Json | null
          release_date?: string | null
          total?: number | null
          total_unique_variants?: number | null
          type?: string | null
        }
        Relationships: []
      }
      op_en_scrydex_prices: {
        Row: {
          company: string
          condition: string
          currency: string
          expansion_id: string | null
          grade: string
          id: string
          is_error: boolean
          is_perfect: boolean
          is_signed: boolean
          last_synced_at: string | null
          low_usd: number | null
          market_usd: number | null
          price_type: string
          raw_payload: Json | null
          scrydex_card_id: string
          trend_1d_percent_change: number | null
          trend_1d_price_change: number | null
          trend_7d_percent_change: number | null
          trend_7d_price_change: number | null
          variant_name: string
        }
        Insert: {
          company?: string
          condition?: string
          currency?: string
          expansion_id?: string | null
          grade?: string
          id?: string
          is_error?: boolean
          is_perfect?: boolean
          is_signed?: boolean
          last_synced_at?: string | null
          low_usd?: number | null
          market_usd?: number | null
          price_type?: string
          raw_payload?: Json | null
          scrydex_card_id: string
          trend_1d_percent_change?: number | null
          trend_1d_price_change?: number | null
          trend_7d_percent_change?: number | null
          trend_7d_price_change?: number | null
          variant_name?: string
        }
        Update: {
          company?: string
          condition?: string
          currency?: string
          expansion_id?: string | null
          grade?: string
          id?: string
          is_error?: boolean
          is_perfect?: boolean
          is_signed?: boolean
          last_synced_at?: string | null
          low_usd?: number | null
          market_usd?: number | null
          price_type?: string
          raw_payload?: Json | null
          scrydex_card_id?: string
          trend_1d_percent_change?: number | null
          trend_1d_price_change?: number | null
          trend_7d_percent_change?: number | null
          trend_7d_price_change?: number | null
          variant_name?: string
        }
        Relationships: []
      }
      op_en_scrydex_sync_jobs: {
        Row: {
          cards_found: number
          cards_imported: number
          created_at: string
          credits_estimated: number
          dry_run: boolean
          error_message: string | null
          expansion_id: string | null
          finished_at: string | null
          id: string
          job_type: string
          prices_imported: number
          raw_summary: Json | null
          scrydex_card_id: string | null
          started_at: string | null
          status: string
        }
        Insert: {
          cards_found?: number
          cards_imported?: number
          created_at?: string
          credits_estimated?: number
          dry_run?: boolean
          error_message?: string | null
          expansion_id?: string | null
          finished_at?: string | null
          id?: string
          job_type: string
          prices_imported?: number
          raw_summary?: Json | null
          scrydex_card_id?: string | null
          started_at?: string | null
          status: string
        }
        Update: {
          cards_found?: number
          cards_imported?: number
          created_at?: string
          credits_estimated?: number
          dry_run?: boolean
          error_message?: string | null
          expansion_id?: string | null
          finished_at?: string | null
          id?: string
          job_type?: string
          prices_imported?: number
          raw_summary?: Json | null
          scrydex_card_id?: string | null
          started_at?: string | null
          status?: string
        }
        Relationships: []
      }
      op_portfolio_holdings: {
        Row: {
          acquired_at: string | null
          card_code: string
          condition: string
          cost_basis_php: number | null
          created_at: string
          id: string
          notes: string | null
          quantity: number
          rarity_section: string
          user_id: string
          variant_index: number
        }
        Insert: {
          acquired_at?: string | null
          card_code: string
          condition?: string
          cost_basis_php?: number | null
          created_at?: string
          id?: string
          notes?: string | null
          quantity: number
          rarity_section: string
          user_id: string
          variant_index?: number
        }
        Update: {
          acquired_at?: string | null
          card_code?: string
          condition?: string
          cost_basis_php?: number | null
          created_at?: string
          id?: string
          notes?: string | null
          quantity?: number
          rarity_section?: string
          user_id?: string
          variant_index?: number
        }
        Relationships: [
          {
            foreignKeyName: "op_portfolio_holdings_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "op_portfolio_holdings_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      op_yuyutei_price_history: {
        Row: {
          captured_at: string
          card_code: string
          card_id: string | null
          id: number
          is_change: boolean
          price_yen: number
          rarity_section: string
          source_url: string | null
          variant_index: number
        }
        Insert: {
          captured_at: string
          card_code: string
          card_id?: string | null
          id?: never
          is_change?: boolean
          price_yen: number
          rarity_section: string
          source_url?: string | null
          variant_index?: number
        }
        Update: {
          captured_at?: string
          card_code?: string
          card_id?: string | null
          id?: never
          is_change?: boolean
          price_yen?: number
          rarity_section?: string
          source_url?: string | null
          variant_index?: number
        }
        Relationships: []
      }
      op_yuyutei_prices: {
        Row: {
          card_id: string
          card_name_jp: string | null
          id: string
          is_reprint: boolean
          last_synced_at: string | null
          price_jpy: number | null
          rarity_section: string
          raw_payload: Json | null
          set_code: string | null
          source_url: string
          stock_text: string | null
          sync_status: string | null
          yuyutei_image_url: string | null
          yuyutei_product_url: string | null
          yuyutei_tile_fingerprint: string | null
          yuyutei_variant_index: number
        }
        Insert: {
          card_id: string
          card_name_jp?: string | null
          id?: string
          is_reprint?: never
          last_synced_at?: string | null
          price_jpy?: number | null
          rarity_section: string
          raw_payload?: Json | null
          set_code?: string | null
          source_url: string
          stock_text?: string | null
          sync_status?: string | null
          yuyutei_image_url?: string | null
          yuyutei_product_url?: string | null
          yuyutei_tile_fingerprint?: string | null
          yuyutei_variant_index?: number
        }
        Update: {
          card_id?: string
          card_name_jp?: string | null
          id?: string
          is_reprint?: never
          last_synced_at?: string | null
          price_jpy?: number | null
          rarity_section?: string
          raw_payload?: Json | null
          set_code?: string | null
          source_url?: string
          stock_text?: string | null
          sync_status?: string | null
          yuyutei_image_url?: string | null
          yuyutei_product_url?: string | null
          yuyutei_tile_fingerprint?: string | null
          yuyutei_variant_index?: number
        }
        Relationships: []
      }
      op_yuyutei_sets: {
        Row: {
          id: string
          is_active: boolean
          last_attempted_sync_at: string | null
          last_distinct_card_codes: number | null
          last_duplicates_skipped: number | null
          last_error: string | null
          last_failed: number | null
          last_imported: number | null
          last_sections_detected: string[] | null
          last_successful_imported: number | null
          last_successful_sync_at: string | null
          last_sync_at: string | null
          last_sync_status: string | null
          last_tiles_found: number | null
          last_unmatched: number | null
          last_valid_reprint_rows: number | null
          last_variant_rows_preserved: number | null
          last_widget_rows_skipped: number | null
          set_code: string
          set_name: string | null
          yuyutei_url: string
        }
        Insert: {
          id?: string
          is_active?: boolean
          last_attempted_sync_at?: string | null
          last_distinct_card_codes?: number | null
          last_duplicates_skipped?: number | null
          last_error?: string | null
          last_failed?: number | null
          last_imported?: number | null
          last_sections_detected?: string[] | null
          last_successful_imported?: number | null
          last_successful_sync_at?: string | null
          last_sync_at?: string | null
          last_sync_status?: string | null
          last_tiles_found?: number | null
          last_unmatched?: number | null
          last_valid_reprint_rows?: number | null
          last_variant_rows_preserved?: number | null
          last_widget_rows_skipped?: number | null
          set_code: string
          set_name?: string | null
          yuyutei_url: string
        }
        Update: {
          id?: string
          is_active?: boolean
          last_attempted_sync_at?: string | null
          last_distinct_card_codes?: number | null
          last_duplicates_skipped?: number | null
          last_error?: string | null
          last_failed?: number | null
          last_imported?: number | null
          last_sections_detected?: string[] | null
          last_successful_imported?: number | null
          last_successful_sync_at?: string | null
          last_sync_at?: string | null
          last_sync_status?: string | null
          last_tiles_found?: number | null
          last_unmatched?: number | null
          last_valid_reprint_rows?: number | null
          last_variant_rows_preserved?: number | null
          last_widget_rows_skipped?: number | null
          set_code?: string
          set_name?: string | null
          yuyutei_url?: string
        }
        Relationships: []
      }
      op_yuyutei_settings: {
        Row: {
          auto_jpy_to_php: number | null
          auto_sync_in_progress: boolean
          auto_sync_interval: string
          auto_sync_started_at: string | null
          auto_sync_status: string | null
          forex_last_error: string | null
          forex_last_status: string | null
          forex_last_synced_at: string | null
          forex_source: string | null
          id: boolean
          jpy_to_php: number | null
          last_auto_sync_at: string | null
          last_auto_sync_error: string | null
          manual_jpy_to_php: number | null
          manual_override: boolean
          next_auto_sync_at: string | null
          updated_at: string
          updated_by: string | null
        }
        Insert: {
          auto_jpy_to_php?: number | null
          auto_sync_in_progress?: boolean
          auto_sync_interval?: string
          auto_sync_started_at?: string | null
          auto_sync_status?: string | null
          forex_last_error?: string | null
          forex_last_status?: string | null
          forex_last_synced_at?: string | null
          forex_source?: string | null
          id?: boolean
          jpy_to_php?: number | null
          last_auto_sync_at?: string | null
          last_auto_sync_error?: string | null
          manual_jpy_to_php?: number | null
          manual_override?: boolean
          next_auto_sync_at?: string | null
          updated_at?: string
          updated_by?: string | null
        }
        Update: {
          auto_jpy_to_php?: number | null
          auto_sync_in_progress?: boolean
          auto_sync_interval?: string
          auto_sync_started_at?: string | null
          auto_sync_status?: string | null
          forex_last_error?: string | null
          forex_last_status?: string | null
          forex_last_synced_at?: string | null
          forex_source?: string | null
          id?: boolean
          jpy_to_php?: number | null
          last_auto_sync_at?: string | null
          last_auto_sync_error?: string | null
          manual_jpy_to_php?: number | null
          manual_override?: boolean
          next_auto_sync_at?: string | null
          updated_at?: string
          updated_by?: string | null
        }
        Relationships: [
          {
            foreignKeyName: "op_yuyutei_settings_updated_by_fkey"
            columns: ["updated_by"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "op_yuyutei_settings_updated_by_fkey"
            columns: ["updated_by"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      op_yuyutei_sync_runs: {
        Row: {
          cards_found: number
          created_at: string
          distinct_card_codes: number | null
          duplicates_skipped: number
          error_message: string | null
          failed: number
          id: string
          imported: number
          ran_by: string | null
          sections_detected: string[]
          set_code: string
          source_url: string | null
          status: string
          unmatched: number
          valid_reprint_rows: number | null
          variant_rows_preserved: number | null
          widget_rows_skipped: number | null
        }
        Insert: {
          cards_found?: number
          created_at?: string
          distinct_card_codes?: number | null
          duplicates_skipped?: number
          error_message?: string | null
          failed?: number
          id?: string
          imported?: number
          ran_by?: string | null
          sections_detected?: string[]
          set_code: string
          source_url?: string | null
          status: string
          unmatched?: number
          valid_reprint_rows?: number | null
          variant_rows_preserved?: number | null
          widget_rows_skipped?: number | null
        }
        Update: {
          cards_found?: number
          created_at?: string
          distinct_card_codes?: number | null
          duplicates_skipped?: number
          error_message?: string | null
          failed?: number
          id?: string
          imported?: number
          ran_by?: string | null
          sections_detected?: string[]
          set_code?: string
          source_url?: string | null
          status?: string
          unmatched?: number
          valid_reprint_rows?: number | null
          variant_rows_preserved?: number | null
          widget_rows_skipped?: number | null
        }
        Relationships: []
      }
      op_yuyutei_variant_mappings: {
        Row: {
          base_card_code: string
          confidence: number
          created_by: string | null
          holvane_card_id: string
          id: string
          mapping_status: string
          rarity_section: string
          source_url: string
          yuyutei_image_url: string | null
          yuyutei_price_row_id: string | null
          yuyutei_variant_index: number
        }
        Insert: {
          base_card_code: string
          confidence?: number
          created_by?: string | null
          holvane_card_id: string
          id?: string
          mapping_status?: string
          rarity_section: string
          source_url: string
          yuyutei_image_url?: string | null
          yuyutei_price_row_id?: string | null
          yuyutei_variant_index?: number
        }
        Update: {
          base_card_code?: string
          confidence?: number
          created_by?: string | null
          holvane_card_id?: string
          id?: string
          mapping_status?: string
          rarity_section?: string
          source_url?: string
          yuyutei_image_url?: string | null
          yuyutei_price_row_id?: string | null
          yuyutei_variant_index?: number
        }
        Relationships: [
          {
            foreignKeyName: "op_yuyutei_variant_mappings_created_by_fkey"
            columns: ["created_by"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "op_yuyutei_variant_mappings_created_by_fkey"
            columns: ["created_by"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      pokemon_cards: {
        Row: {
          abilities: NonNullable<Json>
          artist: string | null
          attacks: NonNullable<Json>
          card_id: string
          converted_retreat_cost: number | null
          evolves_from: string | null
          evolves_to: NonNullable<Json>
          flavor_text: string | null
          game: string
          holvane_image_url: string | null
          hp: number | null
          image_large_url: string | null
          image_small_url: string | null
          image_sync_error: string | null
          image_sync_status: string | null
          image_synced_at: string | null
          language: string
          legalities: NonNullable<Json>
          name: string
          national_pokedex_numbers: NonNullable<Json>
          normalized_search_text: string | null
          number: string | null
          printed_total: number | null
          rarity: string | null
          regulation_mark: string | null
          resistances: NonNullable<Json>
          retreat_cost: NonNullable<Json>
          rules: NonNullable<Json>
          search_aliases: string[]
          search_text: string
          set_id: string
          set_name: string | null
          set_series: string | null
          source: string
          source_card_id: string | null
          source_set_id: string | null
          source_updated_at: string | null
          subtypes: NonNullable<Json>
          supertype: string | null
          types: NonNullable<Json>
          weaknesses: NonNullable<Json>
        }
        Insert: {
          abilities?: NonNullable<Json>
          artist?: string | null
          attacks?: NonNullable<Json>
          card_id: string
          converted_retreat_cost?: number | null
          evolves_from?: string | null
          evolves_to?: NonNullable<Json>
          flavor_text?: string | null
          game?: string
          holvane_image_url?: string | null
          hp?: number | null
          image_large_url?: string | null
          image_small_url?: string | null
          image_sync_error?: string | null
          image_sync_status?: string | null
          image_synced_at?: string | null
          language: string
          legalities?: NonNullable<Json>
          name: string
          national_pokedex_numbers?: NonNullable<Json>
          normalized_search_text?: string | null
          number?: string | null
          printed_total?: number | null
          rarity?: string | null
          regulation_mark?: string | null
          resistances?: NonNullable<Json>
          retreat_cost?: NonNullable<Json>
          rules?: NonNullable<Json>
          search_aliases?: string[]
          search_text?: never
          set_id: string
          set_name?: string | null
          set_series?: string | null
          source: string
          source_card_id?: string | null
          source_set_id?: string | null
          source_updated_at?: string | null
          subtypes?: NonNullable<Json>
          supertype?: string | null
          types?: NonNullable<Json>
          weaknesses?: NonNullable<Json>
        }
        Update: {
          abilities?: NonNullable<Json>
          artist?: string | null
          attacks?: NonNullable<Json>
          card_id?: string
          converted_retreat_cost?: number | null
          evolves_from?: string | null
          evolves_to?: NonNullable<Json>
          flavor_text?: string | null
          game?: string
          holvane_image_url?: string | null
          hp?: number | null
          image_large_url?: string | null
          image_small_url?: string | null
          image_sync_error?: string | null
          image_sync_status?: string | null
          image_synced_at?: string | null
          language?: string
          legalities?: NonNullable<Json>
          name?: string
          national_pokedex_numbers?: NonNullable<Json>
          normalized_search_text?: string | null
          number?: string | null
          printed_total?: number | null
          rarity?: string | null
          regulation_mark?: string | null
          resistances?: NonNullable<Json>
          retreat_cost?: NonNullable<Json>
          rules?: NonNullable<Json>
          search_aliases?: string[]
          search_text?: never
          set_id?: string
          set_name?: string | null
          set_series?: string | null
          source?: string
          source_card_id?: string | null
          source_set_id?: string | null
          source_updated_at?: string | null
          subtypes?: NonNullable<Json>
          supertype?: string | null
          types?: NonNullable<Json>
          weaknesses?: NonNullable<Json>
        }
        Relationships: []
      }
      pokemon_ppt_cards: {
        Row: {
          ebay_summary: Json | null
          graded_summary: Json | null
          history_summary: Json | null
          id: string
          image_url: string | null
          language: string | null
          last_synced_at: string
          name: string | null
          number: string | null
          printed_number: string | null
          provider_card_id: string
          provider_set_id: string | null
          rarity: string | null
          raw_payload: Json | null
          raw_price: number | null
          set_code: string | null
          updated_at: string
        }
        Insert: {
          ebay_summary?: Json | null
          graded_summary?: Json | null
          history_summary?: Json | null
          id?: string
          image_url?: string | null
          language?: string | null
          last_synced_at?: string
          name?: string | null
          number?: string | null
          printed_number?: string | null
          provider_card_id: string
          provider_set_id?: string | null
          rarity?: string | null
          raw_payload?: Json | null
          raw_price?: number | null
          set_code?: string | null
          updated_at?: string
        }
        Update: {
          ebay_summary?: Json | null
          graded_summary?: Json | null
          history_summary?: Json | null
          id?: string
          image_url?: string | null
          language?: string | null
          last_synced_at?: string
          name?: string | null
          number?: string | null
          printed_number?: string | null
          provider_card_id?: string
          provider_set_id?: string | null
          rarity?: string | null
          raw_payload?: Json | null
          raw_price?: number | null
          set_code?: string | null
          updated_at?: string
        }
        Relationships: []
      }
      pokemon_ppt_pop_reports: {
        Row: {
          company: string
          grade: string
          last_synced_at: string
          population: number | null
          provider_card_id: string
          raw_payload: Json | null
          updated_at: string
        }
        Insert: {
          company?: string
          grade?: string
          last_synced_at?: string
          population?: number | null
          provider_card_id: string
          raw_payload?: Json | null
          updated_at?: string
        }
        Update: {
          company?: string
          grade?: string
          last_synced_at?: string
          population?: number | null
          provider_card_id?: string
          raw_payload?: Json | null
          updated_at?: string
        }
        Relationships: []
      }
      pokemon_ppt_price_history: {
        Row: {
          company: string
          condition: string
          currency: string
          date: string
          grade: string
          price: number | null
          price_type: string
          provider_card_id: string
          raw_payload: Json | null
          variant: string
        }
        Insert: {
          company?: string
          condition?: string
          currency?: string
          date: string
          grade?: string
          price?: number | null
          price_type?: string
          provider_card_id: string
          raw_payload?: Json | null
          variant?: string
        }
        Update: {
          company?: string
          condition?: string
          currency?: string
          date?: string
          grade?: string
          price?: number | null
          price_type?: string
          provider_card_id?: string
          raw_payload?: Json | null
          variant?: string
        }
        Relationships: []
      }
      pokemon_ppt_prices: {
        Row: {
          company: string
          condition: string
          currency: string
          grade: string
          last_synced_at: string
          low_price: number | null
          market_price: number | null
          price_type: string
          provider_card_id: string
          raw_payload: Json | null
          updated_at: string
          variant: string
        }
        Insert: {
          company?: string
          condition?: string
          currency?: string
          grade?: string
          last_synced_at?: string
          low_price?: number | null
          market_price?: number | null
          price_type?: string
          provider_card_id: string
          raw_payload?: Json | null
          updated_at?: string
          variant?: string
        }
        Update: {
          company?: string
          condition?: string
          currency?: string
          grade?: string
          last_synced_at?: string
          low_price?: number | null
          market_price?: number | null
          price_type?: string
          provider_card_id?: string
          raw_payload?: Json | null
          updated_at?: string
          variant?: string
        }
        Relationships: []
      }
      pokemon_ppt_sets: {
        Row: {
          card_count: number | null
          id: string
          language: string | null
          last_synced_at: string
          name: string | null
          provider_set_id: string
          raw_payload: Json | null
          release_date: string | null
          series: string | null
          set_code: string | null
          tcg_player_numeric_id: number | null
          updated_at: string
        }
        Insert: {
          card_count?: number | null
          id?: string
          language?: string | null
          last_synced_at?: string
          name?: string | null
          provider_set_id: string
          raw_payload?: Json | null
          release_date?: string | null
          series?: string | null
          set_code?: string | null
          tcg_player_numeric_id?: number | null
          updated_at?: string
        }
        Update: {
          card_count?: number | null
          id?: string
          language?: string | null
          last_synced_at?: string
          name?: string | null
          provider_set_id?: string
          raw_payload?: Json | null
          release_date?: string | null
          series?: string | null
          set_code?: string | null
          tcg_player_numeric_id?: number | null
          updated_at?: string
        }
        Relationships: []
      }
      pokemon_ppt_sync_jobs: {
        Row: {
          cards_imported: number
          created_at: string
          credits_estimated: number
          dry_run: boolean
          error_message: string | null
          finished_at: string | null
          history_imported: number
          id: string
          job_type: string
          pop_reports_imported: number
          prices_imported: number
          raw_summary: Json | null
          sets_found: number
          started_at: string | null
          status: string
          target: string | null
        }
        Insert: {
          cards_imported?: number
          created_at?: string
          credits_estimated?: number
          dry_run?: boolean
          error_message?: string | null
          finished_at?: string | null
          history_imported?: number
          id?: string
          job_type: string
          pop_reports_imported?: number
          prices_imported?: number
          raw_summary?: Json | null
          sets_found?: number
          started_at?: string | null
          status: string
          target?: string | null
        }
        Update: {
          cards_imported?: number
          created_at?: string
          credits_estimated?: number
          dry_run?: boolean
          error_message?: string | null
          finished_at?: string | null
          history_imported?: number
          id?: string
          job_type?: string
          pop_reports_imported?: number
          prices_imported?: number
          raw_summary?: Json | null
          sets_found?: number
          started_at?: string | null
          status?: string
          target?: string | null
        }
        Relationships: []
      }
      pokemon_scrydex_cards: {
        Row: {
          abilities: Json | null
          ancient_trait: Json | null
          artist: string | null
          attacks: Json | null
          converted_retreat_cost: number | null
          evolves_from: Json | null
          expansion: NonNullable<Json>
          expansion_id: string | null
          expansion_name: string | null
          expansion_series: string | null
          expansion_sort_order: number | null
          flavor_text: string | null
          holvane_card_id: string | null
          hp: string | null
          images: Json | null
          language: string | null
          language_code: string | null
          last_synced_at: string | null
          level: string | null
          match_confidence: string | null
          name: string | null
          national_pokedex_numbers: Json | null
          number: string | null
          printed_number: string | null
          rarity: string | null
          rarity_code: string | null
          raw_payload: Json | null
          regulation_mark: string | null
          resistances: Json | null
          retreat_cost: Json | null
          rules: Json | null
          scrydex_id: string
          search_text: string
          subtypes: Json | null
          supertype: string | null
          types: Json | null
          variants: Json | null
          weaknesses: Json | null
        }
        Insert: {
          abilities?: Json | null
          ancient_trait?: Json | null
          artist?: string | null
          attacks?: Json | null
          converted_retreat_cost?: number | null
          evolves_from?: Json | null
          expansion?: NonNullable<Json>
          expansion_id?: string | null
          expansion_name?: string | null
          expansion_series?: string | null
          expansion_sort_order?: number | null
          flavor_text?: string | null
          holvane_card_id?: string | null
          hp?: string | null
          images?: Json | null
          language?: string | null
          language_code?: string | null
          last_synced_at?: string | null
          level?: string | null
          match_confidence?: string | null
          name?: string | null
          national_pokedex_numbers?: Json | null
          number?: string | null
          printed_number?: string | null
          rarity?: string | null
          rarity_code?: string | null
          raw_payload?: Json | null
          regulation_mark?: string | null
          resistances?: Json | null
          retreat_cost?: Json | null
          rules?: Json | null
          scrydex_id: string
          search_text?: never
          subtypes?: Json | null
          supertype?: string | null
          types?: Json | null
          variants?: Json | null
          weaknesses?: Json | null
        }
        Update: {
          abilities?: Json | null
          ancient_trait?: Json | null
          artist?: string | null
          attacks?: Json | null
          converted_retreat_cost?: number | null
          evolves_from?: Json | null
          expansion?: NonNullable<Json>
          expansion_id?: string | null
          expansion_name?: string | null
          expansion_series?: string | null
          expansion_sort_order?: number | null
          flavor_text?: string | null
          holvane_card_id?: string | null
          hp?: string | null
          images?: Json | null
          language?: string | null
          language_code?: string | null
          last_synced_at?: string | null
          level?: string | null
          match_confidence?: string | null
          name?: string | null
          national_pokedex_numbers?: Json | null
          number?: string | null
          printed_number?: string | null
          rarity?: string | null
          rarity_code?: string | null
          raw_payload?: Json | null
          regulation_mark?: string | null
          resistances?: Json | null
          retreat_cost?: Json | null
          rules?: Json | null
          scrydex_id?: string
          search_text?: never
          subtypes?: Json | null
          supertype?: string | null
          types?: Json | null
          variants?: Json | null
          weaknesses?: Json | null
        }
        Relationships: [
          {
            foreignKeyName: "pokemon_scrydex_cards_holvane_card_id_fkey"
            columns: ["holvane_card_id"]
            isOneToOne: false
            referencedRelation: "pokemon_cards"
            referencedColumns: ["card_id"]
          },
        ]
      }
      pokemon_scrydex_expansions: {
        Row: {
          auto_price_cursor_page: number | null
          auto_price_cursor_updated_at: string | null
          auto_price_last_page_fetched: number | null
          auto_price_page_limit: number | null
          auto_price_page_size: number | null
          auto_price_total_count: number | null
          card_count: number | null
          expansion_id: string
          language_code: string | null
          last_auto_price_sync_at: string | null
          last_auto_price_sync_at_older: string | null
          last_synced_at: string | null
          name: string | null
          older_cursor_page: number | null
          older_cursor_updated_at: string | null
          older_last_page_fetched: number | null
          older_page_limit: number | null
          older_page_size: number | null
          older_total_count: number | null
          price_sync_exhausted_at: string | null
          price_sync_exhausted_reason: string | null
          price_sync_exhausted_sample_size: number | null
          price_sync_retry_after: string | null
          priority_pin: boolean
          raw_payload: Json | null
          release_date: string | null
          series: string | null
          sync_lane: string
        }
        Insert: {
          auto_price_cursor_page?: number | null
          auto_price_cursor_updated_at?: string | null
          auto_price_last_page_fetched?: number | null
          auto_price_page_limit?: number | null
          auto_price_page_size?: number | null
          auto_price_total_count?: number | null
          card_count?: number | null
          expansion_id: string
          language_code?: string | null
          last_auto_price_sync_at?: string | null
          last_auto_price_sync_at_older?: string | null
          last_synced_at?: string | null
          name?: string | null
          older_cursor_page?: number | null
          older_cursor_updated_at?: string | null
          older_last_page_fetched?: number | null
          older_page_limit?: number | null
          older_page_size?: number | null
          older_total_count?: number | null
          price_sync_exhausted_at?: string | null
          price_sync_exhausted_reason?: string | null
          price_sync_exhausted_sample_size?: number | null
          price_sync_retry_after?: string | null
          priority_pin?: boolean
          raw_payload?: Json | null
          release_date?: string | null
          series?: string | null
          sync_lane?: string
        }
        Update: {
          auto_price_cursor_page?: number | null
          auto_price_cursor_updated_at?: string | null
          auto_price_last_page_fetched?: number | null
          auto_price_page_limit?: number | null
          auto_price_page_size?: number | null
          auto_price_total_count?: number | null
          card_count?: number | null
          expansion_id?: string
          language_code?: string | null
          last_auto_price_sync_at?: string | null
          last_auto_price_sync_at_older?: string | null
          last_synced_at?: string | null
          name?: string | null
          older_cursor_page?: number | null
          older_cursor_updated_at?: string | null
          older_last_page_fetched?: number | null
          older_page_limit?: number | null
          older_page_size?: number | null
          older_total_count?: number | null
          price_sync_exhausted_at?: string | null
          price_sync_exhausted_reason?: string | null
          price_sync_exhausted_sample_size?: number | null
          price_sync_retry_after?: string | null
          priority_pin?: boolean
          raw_payload?: Json | null
          release_date?: string | null
          series?: string | null
          sync_lane?: string
        }
        Relationships: []
      }
      pokemon_scrydex_pop_reports: {
        Row: {
          company: string
          grade: string
          holvane_card_id: string | null
          id: string
          last_synced_at: string | null
          population: number | null
          raw_payload: Json | null
          scrydex_card_id: string
          variant: string
        }
        Insert: {
          company?: string
          grade?: string
          holvane_card_id?: string | null
          id?: string
          last_synced_at?: string | null
          population?: number | null
          raw_payload?: Json | null
          scrydex_card_id: string
          variant?: string
        }
        Update: {
          company?: string
          grade?: string
          holvane_card_id?: string | null
          id?: string
          last_synced_at?: string | null
          population?: number | null
          raw_payload?: Json | null
          scrydex_card_id?: string
          variant?: string
        }
        Relationships: []
      }
      pokemon_scrydex_price_history: {
        Row: {
          company: string
          condition: string
          currency: string
          date: string
          grade: string
          holvane_card_id: string | null
          id: number
          is_error: boolean
          is_perfect: boolean
          is_signed: boolean
          low_price: number | null
          market_price: number | null
          price_type: string
          raw_payload: Json | null
          scrydex_card_id: string
          variant: string
        }
        Insert: {
          company?: string
          condition?: string
          currency?: string
          date: string
          grade?: string
          holvane_card_id?: string | null
          id?: never
          is_error?: boolean
          is_perfect?: boolean
          is_signed?: boolean
          low_price?: number | null
          market_price?: number | null
          price_type?: string
          raw_payload?: Json | null
          scrydex_card_id: string
          variant?: string
        }
        Update: {
          company?: string
          condition?: string
          currency?: string
          date?: string
          grade?: string
          holvane_card_id?: string | null
          id?: never
          is_error?: boolean
          is_perfect?: boolean
          is_signed?: boolean
          low_price?: number | null
          market_price?: number | null
          price_type?: string
          raw_payload?: Json | null
          scrydex_card_id?: string
          variant?: string
        }
        Relationships: []
      }
      pokemon_scrydex_prices: {
        Row: {
          company: string
          condition: string
          currency: string
          grade: string
          holvane_card_id: string | null
          id: string
          is_error: boolean
          is_perfect: boolean
          is_signed: boolean
          last_synced_at: string | null
          low_price: number | null
          market_price: number | null
          price_type: string
          raw_payload: Json | null
          scrydex_card_id: string
          variant: string
        }
        Insert: {
          company?: string
          condition?: string
          currency?: string
          grade?: string
          holvane_card_id?: string | null
          id?: string
          is_error?: boolean
          is_perfect?: boolean
          is_signed?: boolean
          last_synced_at?: string | null
          low_price?: number | null
          market_price?: number | null
          price_type?: string
          raw_payload?: Json | null
          scrydex_card_id: string
          variant?: string
        }
        Update: {
          company?: string
          condition?: string
          currency?: string
          grade?: string
          holvane_card_id?: string | null
          id?: string
          is_error?: boolean
          is_perfect?: boolean
          is_signed?: boolean
          last_synced_at?: string | null
          low_price?: number | null
          market_price?: number | null
          price_type?: string
          raw_payload?: Json | null
          scrydex_card_id?: string
          variant?: string
        }
        Relationships: []
      }
      pokemon_scrydex_settings: {
        Row: {
          auto_sync_in_progress: boolean
          auto_sync_interval: string
          auto_sync_started_at: string | null
          consecutive_failures: number
          daily_request_cap: number
          emergency_paused: boolean
          id: boolean
          last_auto_sync_at: string | null
          last_error: string | null
          last_result: Json | null
          max_cards_per_run: number
          max_requests_per_run: number
          next_auto_sync_at: string | null
          older_auto_sync_in_progress: boolean
          older_auto_sync_interval: string
          older_auto_sync_started_at: string | null
          older_consecutive_failures: number
          older_daily_request_cap: number
          older_emergency_paused: boolean
          older_last_auto_sync_at: string | null
          older_last_error: string | null
          older_last_result: Json | null
          older_max_cards_per_run: number
          older_max_requests_per_run: number
          older_next_auto_sync_at: string | null
          older_requests_today: number
          older_requests_today_date: string | null
          requests_today: number
          requests_today_date: string | null
          updated_at: string
          updated_by: string | null
        }
        Insert: {
          auto_sync_in_progress?: boolean
          auto_sync_interval?: string
          auto_sync_started_at?: string | null
          consecutive_failures?: number
          daily_request_cap?: number
          emergency_paused?: boolean
          id?: boolean
          last_auto_sync_at?: string | null
          last_error?: string | null
          last_result?: Json | null
          max_cards_per_run?: number
          max_requests_per_run?: number
          next_auto_sync_at?: string | null
          older_auto_sync_in_progress?: boolean
          older_auto_sync_interval?: string
          older_auto_sync_started_at?: string | null
          older_consecutive_failures?: number
          older_daily_request_cap?: number
          older_emergency_paused?: boolean
          older_last_auto_sync_at?: string | null
          older_last_error?: string | null
          older_last_result?: Json | null
          older_max_cards_per_run?: number
          older_max_requests_per_run?: number
          older_next_auto_sync_at?: string | null
          older_requests_today?: number
          older_requests_today_date?: string | null
          requests_today?: number
          requests_today_date?: string | null
          updated_at?: string
          updated_by?: string | null
        }
        Update: {
          auto_sync_in_progress?: boolean
          auto_sync_interval?: string
          auto_sync_started_at?: string | null
          consecutive_failures?: number
          daily_request_cap?: number
          emergency_paused?: boolean
          id?: boolean
          last_auto_sync_at?: string | null
          last_error?: string | null
          last_result?: Json | null
          max_cards_per_run?: number
          max_requests_per_run?: number
          next_auto_sync_at?: string | null
          older_auto_sync_in_progress?: boolean
          older_auto_sync_interval?: string
          older_auto_sync_started_at?: string | null
          older_consecutive_failures?: number
          older_daily_request_cap?: number
          older_emergency_paused?: boolean
          older_last_auto_sync_at?: string | null
          older_last_error?: string | null
          older_last_result?: Json | null
          older_max_cards_per_run?: number
          older_max_requests_per_run?: number
          older_next_auto_sync_at?: string | null
          older_requests_today?: number
          older_requests_today_date?: string | null
          requests_today?: number
          requests_today_date?: string | null
          updated_at?: string
          updated_by?: string | null
        }
        Relationships: [
          {
            foreignKeyName: "pokemon_scrydex_settings_updated_by_fkey"
            columns: ["updated_by"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "pokemon_scrydex_settings_updated_by_fkey"
            columns: ["updated_by"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      pokemon_scrydex_sync_jobs: {
        Row: {
          cards_found: number
          cards_imported: number
          created_at: string
          credits_estimated: number
          dry_run: boolean
          error_message: string | null
          expansion_id: string | null
          finished_at: string | null
          history_imported: number
          id: string
          job_type: string
          prices_imported: number
          raw_summary: Json | null
          scrydex_card_id: string | null
          started_at: string | null
          status: string
        }
        Insert: {
          cards_found?: number
          cards_imported?: number
          created_at?: string
          credits_estimated?: number
          dry_run?: boolean
          error_message?: string | null
          expansion_id?: string | null
          finished_at?: string | null
          history_imported?: number
          id?: string
          job_type: string
          prices_imported?: number
          raw_summary?: Json | null
          scrydex_card_id?: string | null
          started_at?: string | null
          status: string
        }
        Update: {
          cards_found?: number
          cards_imported?: number
          created_at?: string
          credits_estimated?: number
          dry_run?: boolean
          error_message?: string | null
          expansion_id?: string | null
          finished_at?: string | null
          history_imported?: number
          id?: string
          job_type?: string
          prices_imported?: number
          raw_summary?: Json | null
          scrydex_card_id?: string | null
          started_at?: string | null
          status?: string
        }
        Relationships: []
      }
      pokemon_scrydex_webhook_events: {
        Row: {
          event_name: string
          expansion_ids: string[]
          id: string
          raw_payload: Json | null
          received_at: string
          scrydex_event_id: string | null
          status: string
        }
        Insert: {
          event_name: string
          expansion_ids?: string[]
          id?: string
          raw_payload?: Json | null
          received_at?: string
          scrydex_event_id?: string | null
          status?: string
        }
        Update: {
          event_name?: string
          expansion_ids?: string[]
          id?: string
          raw_payload?: Json | null
          received_at?: string
          scrydex_event_id?: string | null
          status?: string
        }
        Relationships: []
      }
      pokemon_sets: {
        Row: {
          language: string
          legalities: NonNullable<Json>
          logo_url: string | null
          name: string
          printed_total: number | null
          ptcgo_code: string | null
          release_date: string | null
          series: string | null
          set_id: string
          source: string
          source_set_id: string | null
          source_updated_at: string | null
          symbol_url: string | null
          total: number | null
        }
        Insert: {
          language: string
          legalities?: NonNullable<Json>
          logo_url?: string | null
          name: string
          printed_total?: number | null
          ptcgo_code?: string | null
          release_date?: string | null
          series?: string | null
          set_id: string
          source: string
          source_set_id?: string | null
          source_updated_at?: string | null
          symbol_url?: string | null
          total?: number | null
        }
        Update: {
          language?: string
          legalities?: NonNullable<Json>
          logo_url?: string | null
          name?: string
          printed_total?: number | null
          ptcgo_code?: string | null
          release_date?: string | null
          series?: string | null
          set_id?: string
          source?: string
          source_set_id?: string | null
          source_updated_at?: string | null
          symbol_url?: string | null
          total?: number | null
        }
        Relationships: []
      }
      portfolio_holdings: {
        Row: {
          acquired_at: string | null
          card_code: string
          card_name: string
          card_number: string | null
          cert_number: string | null
          condition: string
          cost_basis_php: number | null
          created_at: string
          game: string
          grade: string | null
          grade_designation: string | null
          graded_reference_price_captured_at: string | null
          graded_reference_price_php: number | null
          graded_reference_price_source: string | null
          grading_company: string | null
          id: string
          image_url: string | null
          item_type: string
          language: string | null
          notes: string | null
          quantity: number
          rarity: string | null
          reference_price_captured_at: string | null
          reference_price_php: number | null
          reference_price_source: string | null
          set_code: string | null
          user_id: string
          variant_key: string | null
        }
        Insert: {
          acquired_at?: string | null
          card_code: string
          card_name: string
          card_number?: string | null
          cert_number?: string | null
          condition?: string
          cost_basis_php?: number | null
          created_at?: string
          game: string
          grade?: string | null
          grade_designation?: string | null
          graded_reference_price_captured_at?: string | null
          graded_reference_price_php?: number | null
          graded_reference_price_source?: string | null
          grading_company?: string | null
          id?: string
          image_url?: string | null
          item_type?: string
          language?: string | null
          notes?: string | null
          quantity: number
          rarity?: string | null
          reference_price_captured_at?: string | null
          reference_price_php?: number | null
          reference_price_source?: string | null
          set_code?: string | null
          user_id: string
          variant_key?: string | null
        }
        Update: {
          acquired_at?: string | null
          card_code?: string
          card_name?: string
          card_number?: string | null
          cert_number?: string | null
          condition?: string
          cost_basis_php?: number | null
          created_at?: string
          game?: string
          grade?: string | null
          grade_designation?: string | null
          graded_reference_price_captured_at?: string | null
          graded_reference_price_php?: number | null
          graded_reference_price_source?: string | null
          grading_company?: string | null
          id?: string
          image_url?: string | null
          item_type?: string
          language?: string | null
          notes?: string | null
          quantity?: number
          rarity?: string | null
          reference_price_captured_at?: string | null
          reference_price_php?: number | null
          reference_price_source?: string | null
          set_code?: string | null
          user_id?: string
          variant_key?: string | null
        }
        Relationships: [
          {
            foreignKeyName: "portfolio_holdings_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "portfolio_holdings_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      portfolio_shares: {
        Row: {
          asking_price_php: number | null
          contact_enabled: boolean
          contact_note: string | null
          created_at: string
          excluded_item_ids: string[]
          expires_at: string | null
          id: string
          included_games: string[] | null
          is_active: boolean
          last_snapshot_at: string | null
          mode: string
          sell_as_bundle: boolean
          sell_individually: boolean
          seller_note: string | null
          settings: NonNullable<Json>
          share_token: string
          snapshot_json: Json | null
          title: string | null
          updated_at: string
          user_id: string
        }
        Insert: {
          asking_price_php?: number | null
          contact_enabled?: boolean
          contact_note?: string | null
          created_at?: string
          excluded_item_ids?: string[]
          expires_at?: string | null
          id?: string
          included_games?: string[] | null
          is_active?: boolean
          last_snapshot_at?: string | null
          mode?: string
          sell_as_bundle?: boolean
          sell_individually?: boolean
          seller_note?: string | null
          settings?: NonNullable<Json>
          share_token: string
          snapshot_json?: Json | null
          title?: string | null
          updated_at?: string
          user_id: string
        }
        Update: {
          asking_price_php?: number | null
          contact_enabled?: boolean
          contact_note?: string | null
          created_at?: string
          excluded_item_ids?: string[]
          expires_at?: string | null
          id?: string
          included_games?: string[] | null
          is_active?: boolean
          last_snapshot_at?: string | null
          mode?: string
          sell_as_bundle?: boolean
          sell_individually?: boolean
          seller_note?: string | null
          settings?: NonNullable<Json>
          share_token?: string
          snapshot_json?: Json | null
          title?: string | null
          updated_at?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "portfolio_shares_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: true
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "portfolio_shares_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: true
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      pregrade_calls: {
        Row: {
          id: string
          is_running_scan: boolean
          started_at: string
          user_id: string
        }
        Insert: {
          id?: string
          is_running_scan: boolean
          started_at?: string
          user_id: string
        }
        Update: {
          id?: string
          is_running_scan?: boolean
          started_at?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "pregrade_calls_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "pregrade_calls_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      pregrade_centering_calibration: {
        Row: {
          ai_guides: Json | null
          created_at: string
          id: string
          ratios: NonNullable<Json>
          scan_id: string
          side: string
          user_guides: NonNullable<Json>
          user_id: string
        }
        Insert: {
          ai_guides?: Json | null
          created_at?: string
          id?: string
          ratios: NonNullable<Json>
          scan_id: string
          side: string
          user_guides: NonNullable<Json>
          user_id: string
        }
        Update: {
          ai_guides?: Json | null
          created_at?: string
          id?: string
          ratios?: NonNullable<Json>
          scan_id?: string
          side?: string
          user_guides?: NonNullable<Json>
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "pregrade_centering_calibration_scan_id_fkey"
            columns: ["scan_id"]
            isOneToOne: false
            referencedRelation: "pregrade_scans"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "pregrade_centering_calibration_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "pregrade_centering_calibration_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      pregrade_feedback: {
        Row: {
          accuracy: string
          created_at: string
          false_positive_flags: string[]
          id: string
          missed_flags: string[]
          notes: string | null
          reviewer_id: string | null
          scan_id: string
        }
        Insert: {
          accuracy: string
          created_at?: string
          false_positive_flags?: string[]
          id?: string
          missed_flags?: string[]
          notes?: string | null
          reviewer_id?: string | null
          scan_id: string
        }
        Update: {
          accuracy?: string
          created_at?: string
          false_positive_flags?: string[]
          id?: string
          missed_flags?: string[]
          notes?: string | null
          reviewer_id?: string | null
          scan_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "pregrade_feedback_reviewer_id_fkey"
            columns: ["reviewer_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "pregrade_feedback_reviewer_id_fkey"
            columns: ["reviewer_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "pregrade_feedback_scan_id_fkey"
            columns: ["scan_id"]
            isOneToOne: false
            referencedRelation: "pregrade_scans"
            referencedColumns: ["id"]
          },
        ]
      }
      pregrade_scans: {
        Row: {
          call_id: string | null
          created_at: string
          deleted_at: string | null
          id: string
          listed_metadata: NonNullable<Json>
          metadata: NonNullable<Json>
          month_key: string
          review_status: string | null
          reviewed_at: string | null
          reviewed_by: string | null
          scan_type: string
          user_id: string
        }
        Insert: {
          call_id?: string | null
          created_at?: string
          deleted_at?: string | null
          id?: string
          listed_metadata?: never
          metadata?: NonNullable<Json>
          month_key?: string
          review_status?: string | null
          reviewed_at?: string | null
          reviewed_by?: string | null
          scan_type?: string
          user_id?: string
        }
        Update: {
          call_id?: string | null
          created_at?: string
          deleted_at?: string | null
          id?: string
          listed_metadata?: never
          metadata?: NonNullable<Json>
          month_key?: string
          review_status?: string | null
          reviewed_at?: string | null
          reviewed_by?: string | null
          scan_type?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "pregrade_scans_reviewed_by_fkey"
            columns: ["reviewed_by"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "pregrade_scans_reviewed_by_fkey"
            columns: ["reviewed_by"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "pregrade_scans_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "pregrade_scans_user_id_fkey"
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
      push_fanout_attempts: {
        Row: {
          created_at: string
          error: string | null
          fcm_sent: number
          id: string
          image_lookup_error: string | null
          link: string | null
          notification_id: string
          push_attempted: boolean
          push_eligible: boolean
          skipped_reason: string | null
          title: string
          type: string
          user_id: string
          web_push_sent: number
        }
        Insert: {
          created_at?: string
          error?: string | null
          fcm_sent?: number
          id?: string
          image_lookup_error?: string | null
          link?: string | null
          notification_id: string
          push_attempted: boolean
          push_eligible: boolean
          skipped_reason?: string | null
          title: string
          type: string
          user_id: string
          web_push_sent?: number
        }
        Update: {
          created_at?: string
          error?: string | null
          fcm_sent?: number
          id?: string
          image_lookup_error?: string | null
          link?: string | null
          notification_id?: string
          push_attempted?: boolean
          push_eligible?: boolean
          skipped_reason?: string | null
          title?: string
          type?: string
          user_id?: string
          web_push_sent?: number
        }
        Relationships: [
          {
            foreignKeyName: "push_fanout_attempts_notification_id_fkey"
            columns: ["notification_id"]
            isOneToOne: false
            referencedRelation: "notifications"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "push_fanout_attempts_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "push_fanout_attempts_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      push_subscriptions: {
        Row: {
          auth: string
          endpoint: string
          last_seen_at: string
          p256dh: string
          session_id: string | null
          user_agent: string
          user_id: string
        }
        Insert: {
          auth: string
          endpoint: string
          last_seen_at?: string
          p256dh: string
          session_id?: string | null
          user_agent?: string
          user_id: string
        }
        Update: {
          auth?: string
          endpoint?: string
          last_seen_at?: string
          p256dh?: string
          session_id?: string | null
          user_agent?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "push_subscriptions_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "push_subscriptions_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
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
            foreignKeyName: "reports_reporter_id_fkey"
            columns: ["reporter_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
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
      riftbound_scrydex_cards: {
        Row: {
          artist: string | null
          domain: Json | null
          expansion: NonNullable<Json>
          expansion_code: string | null
          expansion_id: string | null
          expansion_name: string | null
          expansion_sort_order: number | null
          id: string
          images: Json | null
          language: string | null
          language_code: string | null
          last_synced_at: string | null
          name: string | null
          number: string | null
          printed_number: string | null
          rarity: string | null
          raw_payload: Json | null
          rules: Json | null
          scrydex_id: string
          search_text: string
          type: string | null
          variants: Json | null
        }
        Insert: {
          artist?: string | null
          domain?: Json | null
          expansion?: NonNullable<Json>
          expansion_code?: string | null
          expansion_id?: string | null
          expansion_name?: string | null
          expansion_sort_order?: number | null
          id?: string
          images?: Json | null
          language?: string | null
          language_code?: string | null
          last_synced_at?: string | null
          name?: string | null
          number?: string | null
          printed_number?: string | null
          rarity?: string | null
          raw_payload?: Json | null
          rules?: Json | null
          scrydex_id: string
          search_text?: never
          type?: string | null
          variants?: Json | null
        }
        Update: {
          artist?: string | null
          domain?: Json | null
          expansion?: NonNullable<Json>
          expansion_code?: string | null
          expansion_id?: string | null
          expansion_name?: string | null
          expansion_sort_order?: number | null
          id?: string
          images?: Json | null
          language?: string | null
          language_code?: string | null
          last_synced_at?: string | null
          name?: string | null
          number?: string | null
          printed_number?: string | null
          rarity?: string | null
          raw_payload?: Json | null
          rules?: Json | null
          scrydex_id?: string
          search_text?: never
          type?: string | null
          variants?: Json | null
        }
        Relationships: []
      }
      riftbound_scrydex_expansions: {
        Row: {
          auto_price_cursor_page: number | null
          auto_price_cursor_updated_at: string | null
          auto_price_last_page_fetched: number | null
          auto_price_page_limit: number | null
          auto_price_page_size: number | null
          auto_price_total_count: number | null
          code: string | null
          expansion_id: string
          language: string | null
          language_code: string | null
          last_attempted_sync_at: string | null
          last_auto_price_sync_at: string | null
          last_error: string | null
          last_synced_at: string | null
          logo: string | null
          name: string | null
          printed_total: number | null
          priority_pin: boolean
          raw_payload: Json | null
          release_date: string | null
          total: number | null
          type: string | null
        }
        Insert: {
          auto_price_cursor_page?: number | null
          auto_price_cursor_updated_at?: string | null
          auto_price_last_page_fetched?: number | null
          auto_price_page_limit?: number | null
          auto_price_page_size?: number | null
          auto_price_total_count?: number | null
          code?: string | null
          expansion_id: string
          language?: string | null
          language_code?: string | null
          last_attempted_sync_at?: string | null
          last_auto_price_sync_at?: string | null
          last_error?: string | null
          last_synced_at?: string | null
          logo?: string | null
          name?: string | null
          printed_total?: number | null
          priority_pin?: boolean
          raw_payload?: Json | null
          release_date?: string | null
          total?: number | null
          type?: string | null
        }
        Update: {
          auto_price_cursor_page?: number | null
          auto_price_cursor_updated_at?: string | null
          auto_price_last_page_fetched?: number | null
          auto_price_page_limit?: number | null
          auto_price_page_size?: number | null
          auto_price_total_count?: number | null
          code?: string | null
          expansion_id?: string
          language?: string | null
          language_code?: string | null
          last_attempted_sync_at?: string | null
          last_auto_price_sync_at?: string | null
          last_error?: string | null
          last_synced_at?: string | null
          logo?: string | null
          name?: string | null
          printed_total?: number | null
          priority_pin?: boolean
          raw_payload?: Json | null
          release_date?: string | null
          total?: number | null
          type?: string | null
        }
        Relationships: []
      }
      riftbound_scrydex_prices: {
        Row: {
          condition: string
          currency: string
          expansion_id: string | null
          id: string
          is_error: boolean
          is_perfect: boolean
          is_signed: boolean
          last_synced_at: string | null
          low_usd: number | null
          market_usd: number | null
          price_type: string
          raw_payload: Json | null
          scrydex_card_id: string
          trend_1d_percent_change: number | null
          trend_1d_price_change: number | null
          trend_7d_percent_change: number | null
          trend_7d_price_change: number | null
          variant_name: string
        }
        Insert: {
          condition?: string
          currency?: string
          expansion_id?: string | null
          id?: string
          is_error?: boolean
          is_perfect?: boolean
          is_signed?: boolean
          last_synced_at?: string | null
          low_usd?: number | null
          market_usd?: number | null
          price_type?: string
          raw_payload?: Json | null
          scrydex_card_id: string
          trend_1d_percent_change?: number | null
          trend_1d_price_change?: number | null
          trend_7d_percent_change?: number | null
          trend_7d_price_change?: number | null
          variant_name?: string
        }
        Update: {
          condition?: string
          currency?: string
          expansion_id?: string | null
          id?: string
          is_error?: boolean
          is_perfect?: boolean
          is_signed?: boolean
          last_synced_at?: string | null
          low_usd?: number | null
          market_usd?: number | null
          price_type?: string
          raw_payload?: Json | null
          scrydex_card_id?: string
          trend_1d_percent_change?: number | null
          trend_1d_price_change?: number | null
          trend_7d_percent_change?: number | null
          trend_7d_price_change?: number | null
          variant_name?: string
        }
        Relationships: []
      }
      riftbound_scrydex_settings: {
        Row: {
          auto_catalog_interval: string
          auto_price_interval: string
          auto_sync_in_progress: boolean
          auto_sync_started_at: string | null
          consecutive_failures: number
          daily_request_cap: number
          emergency_paused: boolean
          id: boolean
          include_latest_sets: boolean
          last_auto_sync_at: string | null
          last_error: string | null
          last_result: Json | null
          max_cards_per_run: number
          max_requests_per_run: number
          next_auto_sync_at: string | null
          requests_today: number
          requests_today_date: string | null
          updated_at: string
          updated_by: string | null
        }
        Insert: {
          auto_catalog_interval?: string
          auto_price_interval?: string
          auto_sync_in_progress?: boolean
          auto_sync_started_at?: string | null
          consecutive_failures?: number
          daily_request_cap?: number
          emergency_paused?: boolean
          id?: boolean
          include_latest_sets?: boolean
          last_auto_sync_at?: string | null
          last_error?: string | null
          last_result?: Json | null
          max_cards_per_run?: number
          max_requests_per_run?: number
          next_auto_sync_at?: string | null
          requests_today?: number
          requests_today_date?: string | null
          updated_at?: string
          updated_by?: string | null
        }
        Update: {
          auto_catalog_interval?: string
          auto_price_interval?: string
          auto_sync_in_progress?: boolean
          auto_sync_started_at?: string | null
          consecutive_failures?: number
          daily_request_cap?: number
          emergency_paused?: boolean
          id?: boolean
          include_latest_sets?: boolean
          last_auto_sync_at?: string | null
          last_error?: string | null
          last_result?: Json | null
          max_cards_per_run?: number
          max_requests_per_run?: number
          next_auto_sync_at?: string | null
          requests_today?: number
          requests_today_date?: string | null
          updated_at?: string
          updated_by?: string | null
        }
        Relationships: [
          {
            foreignKeyName: "riftbound_scrydex_settings_updated_by_fkey"
            columns: ["updated_by"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "riftbound_scrydex_settings_updated_by_fkey"
            columns: ["updated_by"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      riftbound_scrydex_sync_jobs: {
        Row: {
          cards_found: number
          cards_imported: number
          created_at: string
          credits_estimated: number
          dry_run: boolean
          error_message: string | null
          expansion_id: string | null
          finished_at: string | null
          id: string
          job_type: string
          prices_imported: number
          raw_summary: Json | null
          scrydex_card_id: string | null
          started_at: string | null
          status: string
        }
        Insert: {
          cards_found?: number
          cards_imported?: number
          created_at?: string
          credits_estimated?: number
          dry_run?: boolean
          error_message?: string | null
          expansion_id?: string | null
          finished_at?: string | null
          id?: string
          job_type: string
          prices_imported?: number
          raw_summary?: Json | null
          scrydex_card_id?: string | null
          started_at?: string | null
          status: string
        }
        Update: {
          cards_found?: number
          cards_imported?: number
          created_at?: string
          credits_estimated?: number
          dry_run?: boolean
          error_message?: string | null
          expansion_id?: string | null
          finished_at?: string | null
          id?: string
          job_type?: string
          prices_imported?: number
          raw_summary?: Json | null
          scrydex_card_id?: string | null
          started_at?: string | null
          status?: string
        }
        Relationships: []
      }
      saved_decks: {
        Row: {
          deck_json: NonNullable<Json>
          deck_name: string
          format: string
          id: string
          is_anonymous: boolean
          leader_code: string | null
          leader_name: string | null
          notes: string | null
          published_at: string | null
          source: string
          source_deck_id: string | null
          tags: string[]
          updated_at: string
          user_id: string
          visibility: string
        }
        Insert: {
          deck_json: NonNullable<Json>
          deck_name: string
          format?: string
          id?: string
          is_anonymous?: boolean
          leader_code?: string | null
          leader_name?: string | null
          notes?: string | null
          published_at?: string | null
          source?: string
          source_deck_id?: string | null
          tags?: string[]
          updated_at?: string
          user_id?: string
          visibility?: string
        }
        Update: {
          deck_json?: NonNullable<Json>
          deck_name?: string
          format?: string
          id?: string
          is_anonymous?: boolean
          leader_code?: string | null
          leader_name?: string | null
          notes?: string | null
          published_at?: string | null
          source?: string
          source_deck_id?: string | null
          tags?: string[]
          updated_at?: string
          user_id?: string
          visibility?: string
        }
        Relationships: []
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
          word_forms: Json | null
        }
        Insert: {
          created_at?: string
          filters: NonNullable<Json>
          id?: string
          name: string
          notify?: boolean
          type: string
          user_id: string
          word_forms?: Json | null
        }
        Update: {
          created_at?: string
          filters?: NonNullable<Json>
          id?: string
          name?: string
          notify?: boolean
          type?: string
          user_id?: string
          word_forms?: Json | null
        }
        Relationships: [
          {
            foreignKeyName: "saved_searches_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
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
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "search_events_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      seller_follows: {
        Row: {
          created_at: string
          id: string
          muted: boolean
          seller_id: string
          user_id: string
        }
        Insert: {
          created_at?: string
          id?: string
          muted?: boolean
          seller_id: string
          user_id: string
        }
        Update: {
          created_at?: string
          id?: string
          muted?: boolean
          seller_id?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "seller_follows_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "seller_follows_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "seller_follows_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "seller_follows_user_id_fkey"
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
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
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
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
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
            referencedRelation: "listing_price_limits"
            referencedColumns: ["listing_id"]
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
            foreignKeyName: "seller_strikes_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "sold_archive"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "seller_strikes_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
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
      seller_update_turns: {
        Row: {
          seller_id: string
          taken_at: string
        }
        Insert: {
          seller_id: string
          taken_at?: string
        }
        Update: {
          seller_id?: string
          taken_at?: string
        }
        Relationships: [
          {
            foreignKeyName: "seller_update_turns_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "seller_update_turns_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      seller_updates: {
        Row: {
          body: string
          created_at: string
          id: string
          image_url: string | null
          linked_listing_ids: string[] | null
          removed_at: string | null
          seller_id: string
          update_type: string
        }
        Insert: {
          body: string
          created_at?: string
          id?: string
          image_url?: string | null
          linked_listing_ids?: string[] | null
          removed_at?: string | null
          seller_id: string
          update_type?: string
        }
        Update: {
          body?: string
          created_at?: string
          id?: string
          image_url?: string | null
          linked_listing_ids?: string[] | null
          removed_at?: string | null
          seller_id?: string
          update_type?: string
        }
        Relationships: [
          {
            foreignKeyName: "seller_updates_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "seller_updates_seller_id_fkey"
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
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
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
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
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
      showcase_items: {
        Row: {
          auction_id: string | null
          back_image_url: string | null
          caption: string | null
          card_number: string | null
          created_at: string
          display_order: number
          game: string | null
          id: string
          image_url: string | null
          is_featured: boolean
          label: string
          listing_id: string | null
          set_name: string | null
          thumbnail_url: string | null
          title: string
          user_id: string
        }
        Insert: {
          auction_id?: string | null
          back_image_url?: string | null
          caption?: string | null
          card_number?: string | null
          created_at?: string
          display_order?: number
          game?: string | null
          id?: string
          image_url?: string | null
          is_featured?: boolean
          label?: string
          listing_id?: string | null
          set_name?: string | null
          thumbnail_url?: string | null
          title: string
          user_id: string
        }
        Update: {
          auction_id?: string | null
          back_image_url?: string | null
          caption?: string | null
          card_number?: string | null
          created_at?: string
          display_order?: number
          game?: string | null
          id?: string
          image_url?: string | null
          is_featured?: boolean
          label?: string
          listing_id?: string | null
          set_name?: string | null
          thumbnail_url?: string | null
          title?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "showcase_items_auction_id_fkey"
            columns: ["auction_id"]
            isOneToOne: false
            referencedRelation: "auctions"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "showcase_items_auction_id_fkey"
            columns: ["auction_id"]
            isOneToOne: false
            referencedRelation: "running_auctions"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "showcase_items_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "browse_listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "showcase_items_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_price_limits"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "showcase_items_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_staff_notes"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "showcase_items_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listing_totals"
            referencedColumns: ["listing_id"]
          },
          {
            foreignKeyName: "showcase_items_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "listings"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "showcase_items_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "sold_archive"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "showcase_items_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "showcase_items_user_id_fkey"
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
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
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
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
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
        ]
      }
      trust_tallies: {
        Row: {
          answers: number
          auction_sales: number
          auctions_won: number
          inquiries: number
          meetups: number
          packaging_reviews: number
          payment_reviews: number
          purchases: number
          reviews: number
          sales: number
          smooth_reviews: number
          stars: number
          user_id: string
          waited_minutes: number
        }
        Insert: {
          answers?: number
          auction_sales?: number
          auctions_won?: number
          inquiries?: number
          meetups?: number
          packaging_reviews?: number
          payment_reviews?: number
          purchases?: number
          reviews?: number
          sales?: number
          smooth_reviews?: number
          stars?: number
          user_id: string
          waited_minutes?: number
        }
        Update: {
          answers?: number
          auction_sales?: number
          auctions_won?: number
          inquiries?: number
          meetups?: number
          packaging_reviews?: number
          payment_reviews?: number
          purchases?: number
          reviews?: number
          sales?: number
          smooth_reviews?: number
          stars?: number
          user_id?: string
          waited_minutes?: number
        }
        Relationships: [
          {
            foreignKeyName: "trust_tallies_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: true
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "trust_tallies_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: true
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      user_addresses: {
        Row: {
          address_line: string
          city: string | null
          contact_number: string
          created_at: string
          full_name: string
          id: string
          is_default: boolean
          label: string
          postal_code: string | null
          province: string | null
          user_id: string
        }
        Insert: {
          address_line: string
          city?: string | null
          contact_number: string
          created_at?: string
          full_name: string
          id?: string
          is_default?: boolean
          label?: string
          postal_code?: string | null
          province?: string | null
          user_id: string
        }
        Update: {
          address_line?: string
          city?: string | null
          contact_number?: string
          created_at?: string
          full_name?: string
          id?: string
          is_default?: boolean
          label?: string
          postal_code?: string | null
          province?: string | null
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "user_addresses_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "user_addresses_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      user_badges: {
        Row: {
          awarded_at: string
          badge_code: string
          user_id: string
        }
        Insert: {
          awarded_at?: string
          badge_code: string
          user_id: string
        }
        Update: {
          awarded_at?: string
          badge_code?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "user_badges_badge_code_fkey"
            columns: ["badge_code"]
            isOneToOne: false
            referencedRelation: "badge_definitions"
            referencedColumns: ["code"]
          },
          {
            foreignKeyName: "user_badges_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "user_badges_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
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
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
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
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "user_interest_signals_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      user_push_tokens: {
        Row: {
          created_at: string
          device_id: string | null
          is_active: boolean
          last_seen_at: string
          platform: string
          session_id: string | null
          token: string
          updated_at: string
          user_id: string
        }
        Insert: {
          created_at?: string
          device_id?: string | null
          is_active?: boolean
          last_seen_at?: string
          platform?: string
          session_id?: string | null
          token: string
          updated_at?: string
          user_id: string
        }
        Update: {
          created_at?: string
          device_id?: string | null
          is_active?: boolean
          last_seen_at?: string
          platform?: string
          session_id?: string | null
          token?: string
          updated_at?: string
          user_id?: string
        }
        Relationships: [
          {
            foreignKeyName: "user_push_tokens_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "user_push_tokens_user_id_fkey"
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
          card_id: string | null
          card_number: string | null
          category: string
          condition: string | null
          created_at: string
          currency: string
          earns_trust: boolean
          excluded_at: string | null
          excluded_from_market: boolean
          exclusion_reason: string | null
          final_price: number
          game: string
          id: string
          language: string | null
          listing_id: string | null
          notes: string | null
          original_listing_id: string | null
          print: string | null
          public_id: string
          reviewed_at: string | null
          search_text: string
          seller_confirmed: boolean
          seller_id: string | null
          set_name: string | null
          show_sold_price: boolean
          source: string
          suspicion_flags: string[]
          title: string
          transaction_type: string
          variant: string | null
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
          card_id?: string | null
          card_number?: string | null
          category: string
          condition?: string | null
          created_at?: string
          currency?: string
          earns_trust?: boolean
          excluded_at?: string | null
          excluded_from_market?: boolean
          exclusion_reason?: string | null
          final_price: number
          game: string
          id?: string
          language?: string | null
          listing_id?: string | null
          notes?: string | null
          original_listing_id?: string | null
          print?: string | null
          public_id?: string
          reviewed_at?: string | null
          search_text?: never
          seller_confirmed?: boolean
          seller_id?: string | null
          set_name?: string | null
          show_sold_price?: boolean
          source?: string
          suspicion_flags?: string[]
          title: string
          transaction_type: string
          variant?: string | null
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
          card_id?: string | null
          card_number?: string | null
          category?: string
          condition?: string | null
          created_at?: string
          currency?: string
          earns_trust?: boolean
          excluded_at?: string | null
          excluded_from_market?: boolean
          exclusion_reason?: string | null
          final_price?: number
          game?: string
          id?: string
          language?: string | null
          listing_id?: string | null
          notes?: string | null
          original_listing_id?: string | null
          print?: string | null
          public_id?: string
          reviewed_at?: string | null
          search_text?: never
          seller_confirmed?: boolean
          seller_id?: string | null
          set_name?: string | null
          show_sold_price?: boolean
          source?: string
          suspicion_flags?: string[]
          title?: string
          transaction_type?: string
          variant?: string | null
          verified_at?: string | null
        }
        Relationships: [
          {
            foreignKeyName: "verified_sales_auction_id_fkey"
            columns: ["auction_id"]
            isOneToOne: false
            referencedRelation: "auctions"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "verified_sales_auction_id_fkey"
            columns: ["auction_id"]
            isOneToOne: false
            referencedRelation: "running_auctions"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "verified_sales_buyer_id_fkey"
            columns: ["buyer_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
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
            referencedRelation: "listing_price_limits"
            referencedColumns: ["listing_id"]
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
            foreignKeyName: "verified_sales_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "sold_archive"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "verified_sales_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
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
            referencedRelation: "listing_price_limits"
            referencedColumns: ["listing_id"]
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
            foreignKeyName: "wishlists_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "sold_archive"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "wishlists_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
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
      breaker_totals: {
        Row: {
          breaker_id: string | null
          followers: number | null
          successful_breaks: number | null
          total_breaks: number | null
        }
        Insert: {
          breaker_id?: string | null
          followers?: never
          successful_breaks?: never
          total_breaks?: never
        }
        Update: {
          breaker_id?: string | null
          followers?: never
          successful_breaks?: never
          total_breaks?: never
        }
        Relationships: []
      }
      browse_listings: {
        Row: {
          bumped_at: string | null
          card_id: string | null
          card_number: string | null
          category: string | null
          condition: string | null
          created_at: string | null
          game: string | null
          grade: string | null
          grading_company: string | null
          id: string | null
          image_url: string | null
          is_duplicate_of: string | null
          is_featured: boolean | null
          is_suspicious: boolean | null
          is_trending: boolean | null
          language: string | null
          listed_at: string | null
          location: string | null
          meetup_available: boolean | null
          previous_price: number | null
          price: number | null
          price_dropped_at: string | null
          print: string | null
          quantity_available: number | null
          rarity: string | null
          sale_confirmation_status: string | null
          search_text: string | null
          seller_display_name: string | null
          seller_id: string | null
          seller_tier: string | null
          seller_username: string | null
          seller_verified: boolean | null
          set_code: string | null
          set_name: string | null
          show_sold_price: boolean | null
          showcase_desktop_crop: Json | null
          showcase_mobile_crop: Json | null
          showcase_pinned_at: string | null
          showcase_priority: number | null
          showcase_until: string | null
          sold_at: string | null
          status: string | null
          thumbnail_url: string | null
          title: string | null
          view_count: number | null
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
            referencedRelation: "listing_price_limits"
            referencedColumns: ["listing_id"]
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
            foreignKeyName: "listings_is_duplicate_of_fkey"
            columns: ["is_duplicate_of"]
            isOneToOne: false
            referencedRelation: "sold_archive"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "listings_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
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
      dozad_public_sets: {
        Row: {
          market_count: number | null
          official_count: number | null
          sample_image: string | null
          set_code: string | null
          set_name: string | null
        }
        Relationships: []
      }
      gundam_public_sets: {
        Row: {
          card_count: number | null
          market_count: number | null
          set_code: string | null
          set_name: string | null
        }
        Relationships: []
      }
      lf_totals: {
        Row: {
          lf_post_id: string | null
          saves: number | null
        }
        Relationships: [
          {
            foreignKeyName: "lf_saves_lf_post_id_fkey"
            columns: ["lf_post_id"]
            isOneToOne: false
            referencedRelation: "lf_posts"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "lf_saves_lf_post_id_fkey"
            columns: ["lf_post_id"]
            isOneToOne: false
            referencedRelation: "open_lf_posts"
            referencedColumns: ["id"]
          },
        ]
      }
      listing_price_limits: {
        Row: {
          auto_pricing_pause_reason: string | null
          listing_id: string | null
          market_link_max_ceiling: number | null
          market_link_min_floor: number | null
        }
        Insert: {
          auto_pricing_pause_reason?: string | null
          listing_id?: string | null
          market_link_max_ceiling?: number | null
          market_link_min_floor?: number | null
        }
        Update: {
          auto_pricing_pause_reason?: string | null
          listing_id?: string | null
          market_link_max_ceiling?: number | null
          market_link_min_floor?: number | null
        }
        Relationships: []
      }
      listing_staff_notes: {
        Row: {
          admin_notes: string | null
          listing_id: string | null
          rejection_reason: string | null
        }
        Insert: {
          admin_notes?: string | null
          listing_id?: string | null
          rejection_reason?: never
        }
        Update: {
          admin_notes?: string | null
          listing_id?: string | null
          rejection_reason?: never
        }
        Relationships: []
      }
      listing_totals: {
        Row: {
          interested: number | null
          listing_id: string | null
          live_offers: number | null
          saves: number | null
        }
        Relationships: []
      }
      lorcana_public_sets: {
        Row: {
          card_count: number | null
          code: string | null
          expansion_id: string | null
          language: string | null
          language_code: string | null
          logo: string | null
          name: string | null
          printed_total: number | null
          release_date: string | null
          total: number | null
          type: string | null
          variant_count: number | null
        }
        Relationships: []
      }
      lorcana_scrydex_coverage: {
        Row: {
          cards_pages_done: boolean | null
          cards_with_prices: number | null
          expansion_code: string | null
          expansion_id: string | null
          expansion_name: string | null
          expansion_type: string | null
          expected_card_count: number | null
          graded_price_rows: number | null
          language: string | null
          language_code: string | null
          last_card_sync: string | null
          last_price_sync: string | null
          prices_pages_done: boolean | null
          printed_total: number | null
          raw_price_rows: number | null
          release_date: string | null
          synced_card_count: number | null
        }
        Relationships: []
      }
      most_watched_card: {
        Row: {
          card_key: string | null
          name: string | null
          watchers: number | null
        }
        Relationships: []
      }
      my_saved_decks: {
        Row: {
          deck_json: Json | null
          deck_name: string | null
          format: string | null
          id: string | null
          is_anonymous: boolean | null
          leader_code: string | null
          leader_name: string | null
          notes: string | null
          published_at: string | null
          source: string | null
          source_deck_id: string | null
          tags: string[] | null
          updated_at: string | null
          visibility: string | null
        }
        Insert: {
          deck_json?: Json | null
          deck_name?: string | null
          format?: string | null
          id?: string | null
          is_anonymous?: boolean | null
          leader_code?: string | null
          leader_name?: string | null
          notes?: string | null
          published_at?: string | null
          source?: string | null
          source_deck_id?: string | null
          tags?: string[] | null
          updated_at?: string | null
          visibility?: string | null
        }
        Update: {
          deck_json?: Json | null
          deck_name?: string | null
          format?: string | null
          id?: string | null
          is_anonymous?: boolean | null
          leader_code?: string | null
          leader_name?: string | null
          notes?: string | null
          published_at?: string | null
          source?: string | null
          source_deck_id?: string | null
          tags?: string[] | null
          updated_at?: string | null
          visibility?: string | null
        }
        Relationships: []
      }
      op_en_public_sets: {
        Row: {
          card_count: number | null
          code: string | null
          expansion_id: string | null
          language: string | null
          language_code: string | null
          logo: string | null
          name: string | null
          printed_total: number | null
          release_date: string | null
          total: number | null
          type: string | null
          variant_count: number | null
        }
        Relationships: []
      }
      op_en_scrydex_coverage: {
        Row: {
          cards_pages_done: boolean | null
          cards_with_prices: number | null
          expansion_id: string | null
          expansion_name: string | null
          expected_card_count: number | null
          graded_price_rows: number | null
          language: string | null
          language_code: string | null
          last_card_sync: string | null
          last_price_sync: string | null
          prices_pages_done: boolean | null
          raw_price_rows: number | null
          release_date: string | null
          synced_card_count: number | null
        }
        Insert: {
          cards_pages_done?: never
          cards_with_prices?: never
          expansion_id?: string | null
          expansion_name?: string | null
          expected_card_count?: number | null
          graded_price_rows?: never
          language?: string | null
          language_code?: string | null
          last_card_sync?: never
          last_price_sync?: never
          prices_pages_done?: never
          raw_price_rows?: never
          release_date?: string | null
          synced_card_count?: never
        }
        Update: {
          cards_pages_done?: never
          cards_with_prices?: never
          expansion_id?: string | null
          expansion_name?: string | null
          expected_card_count?: number | null
          graded_price_rows?: never
          language?: string | null
          language_code?: string | null
          last_card_sync?: never
          last_price_sync?: never
          prices_pages_done?: never
          raw_price_rows?: never
          release_date?: string | null
          synced_card_count?: never
        }
        Relationships: []
      }
      open_lf_posts: {
        Row: {
          bounty_active: boolean | null
          budget_max: number | null
          budget_min: number | null
          cash_ready: boolean | null
          category: string | null
          created_at: string | null
          description: string | null
          game: string | null
          id: string | null
          language: string | null
          location: string | null
          meetup_available: boolean | null
          only_views_changed: boolean | null
          preferred_condition: string | null
          preferred_grade: string | null
          preferred_grading_company: string | null
          reference_image_url: string | null
          shipping_accepted: boolean | null
          status: string | null
          title: string | null
          updated_at: string | null
          urgent: boolean | null
          user_id: string | null
          view_count: number | null
        }
        Relationships: [
          {
            foreignKeyName: "lf_posts_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "lf_posts_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      pokemon_public_sets: {
        Row: {
          cards_with_prices: number | null
          expansion_id: string | null
          expected_card_count: number | null
          has_cards: boolean | null
          language_code: string | null
          last_card_sync_at: string | null
          logo: Json | null
          mentions_pocket: boolean | null
          name: string | null
          name_en: string | null
          release_date: string | null
          series: string | null
          symbol: Json | null
          synced_card_count: number | null
        }
        Relationships: []
      }
      pokemon_scrydex_coverage: {
        Row: {
          cards_with_graded_prices: number | null
          cards_with_history: number | null
          cards_with_prices: number | null
          cards_with_raw_prices: number | null
          expansion_id: string | null
          expected_card_count: number | null
          language_code: string | null
          last_card_sync_at: string | null
          last_job_status: string | null
          last_price_sync_at: string | null
          name: string | null
          price_sync_exhausted_at: string | null
          price_sync_retry_after: string | null
          prices_pages_done: boolean | null
          release_date: string | null
          series: string | null
          synced_card_count: number | null
        }
        Insert: {
          cards_with_graded_prices?: never
          cards_with_history?: never
          cards_with_prices?: never
          cards_with_raw_prices?: never
          expansion_id?: string | null
          expected_card_count?: number | null
          language_code?: string | null
          last_card_sync_at?: never
          last_job_status?: never
          last_price_sync_at?: never
          name?: string | null
          price_sync_exhausted_at?: string | null
          price_sync_retry_after?: string | null
          prices_pages_done?: never
          release_date?: string | null
          series?: string | null
          synced_card_count?: never
        }
        Update: {
          cards_with_graded_prices?: never
          cards_with_history?: never
          cards_with_prices?: never
          cards_with_raw_prices?: never
          expansion_id?: string | null
          expected_card_count?: number | null
          language_code?: string | null
          last_card_sync_at?: never
          last_job_status?: never
          last_price_sync_at?: never
          name?: string | null
          price_sync_exhausted_at?: string | null
          price_sync_retry_after?: string | null
          prices_pages_done?: never
          release_date?: string | null
          series?: string | null
          synced_card_count?: never
        }
        Relationships: []
      }
      ratings: {
        Row: {
          comment: string | null
          created_at: string | null
          id: string | null
          rater_id: string | null
          seller_id: string | null
          stars: number | null
        }
        Insert: {
          comment?: string | null
          created_at?: string | null
          id?: string | null
          rater_id?: string | null
          seller_id?: string | null
          stars?: number | null
        }
        Update: {
          comment?: string | null
          created_at?: string | null
          id?: string | null
          rater_id?: string | null
          seller_id?: string | null
          stars?: number | null
        }
        Relationships: [
          {
            foreignKeyName: "transaction_reviews_reviewee_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "transaction_reviews_reviewee_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "transaction_reviews_reviewer_id_fkey"
            columns: ["rater_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "transaction_reviews_reviewer_id_fkey"
            columns: ["rater_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      riftbound_public_sets: {
        Row: {
          cards_with_prices: number | null
          code: string | null
          expansion_id: string | null
          language: string | null
          language_code: string | null
          logo: Json | null
          name: string | null
          printed_total: number | null
          release_date: string | null
          synced_card_count: number | null
          total: number | null
          type: string | null
        }
        Relationships: []
      }
      riftbound_scrydex_coverage: {
        Row: {
          cards_missing_prices: number | null
          cards_with_prices: number | null
          expansion_code: string | null
          expansion_id: string | null
          expansion_name: string | null
          expansion_type: string | null
          expected_card_count: number | null
          language: string | null
          language_code: string | null
          printed_total: number | null
          status: string | null
          synced_card_count: number | null
        }
        Relationships: []
      }
      running_auctions: {
        Row: {
          bid_count: number | null
          buy_now_price: number | null
          card_id: string | null
          card_number: string | null
          category: string | null
          current_bid: number | null
          ends_at: string | null
          game: string | null
          id: string | null
          image_url: string | null
          language: string | null
          no_reserve: boolean | null
          reserve_price: number | null
          seller_id: string | null
          set_name: string | null
          starting_bid: number | null
          status: string | null
          thumbnail_url: string | null
          title: string | null
          watch_count: number | null
        }
        Relationships: [
          {
            foreignKeyName: "auctions_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "auctions_seller_id_fkey"
            columns: ["seller_id"]
            isOneToOne: false
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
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
      sold_archive: {
        Row: {
          card_id: string | null
          category: string | null
          condition: string | null
          created_at: string | null
          final_price: number | null
          game: string | null
          grade: string | null
          grading_company: string | null
          id: string | null
          image_url: string | null
          language: string | null
          price: number | null
          print: string | null
          quantity_available: number | null
          sale_confirmation_status: string | null
          search_text: string | null
          seller_tier: string | null
          seller_verified: boolean | null
          show_sold_price: boolean | null
          sold_at: string | null
          status: string | null
          thumbnail_url: string | null
          title: string | null
          view_count: number | null
        }
        Relationships: []
      }
      top_game_of_week: {
        Row: {
          count: number | null
          value: string | null
        }
        Relationships: []
      }
      top_lf_category: {
        Row: {
          count: number | null
          value: string | null
        }
        Relationships: []
      }
      user_trust_stats: {
        Row: {
          account_age_days: number | null
          auction_completion_rate: number | null
          auctions_completed: number | null
          avg_rating: number | null
          avg_response_minutes: number | null
          purchases_count: number | null
          response_rate: number | null
          reviews_count: number | null
          trust_tier: string | null
          user_id: string | null
          verified_deals: number | null
          verified_sales_count: number | null
        }
        Relationships: [
          {
            foreignKeyName: "trust_tallies_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: true
            referencedRelation: "breaker_totals"
            referencedColumns: ["breaker_id"]
          },
          {
            foreignKeyName: "trust_tallies_user_id_fkey"
            columns: ["user_id"]
            isOneToOne: true
            referencedRelation: "profiles"
            referencedColumns: ["id"]
          },
        ]
      }
      verified_sales_public: {
        Row: {
          auction_id: string | null
          card_id: string | null
          card_number: string | null
          category: string | null
          condition: string | null
          currency: string | null
          final_price: number | null
          game: string | null
          id: string | null
          language: string | null
          listing_id: string | null
          print: string | null
          search_text: string | null
          set_name: string | null
          source: string | null
          title: string | null
          transaction_type: string | null
          verified_at: string | null
        }
        Insert: {
          auction_id?: string | null
          card_id?: string | null
          card_number?: string | null
          category?: string | null
          condition?: string | null
          currency?: string | null
          final_price?: number | null
          game?: string | null
          id?: string | null
          language?: string | null
          listing_id?: string | null
          print?: string | null
          search_text?: string | null
          set_name?: string | null
          source?: string | null
          title?: string | null
          transaction_type?: string | null
          verified_at?: string | null
        }
        Update: {
          auction_id?: string | null
          card_id?: string | null
          card_number?: string | null
          category?: string | null
          condition?: string | null
          currency?: string | null
          final_price?: number | null
          game?: string | null
          id?: string | null
          language?: string | null
          listing_id?: string | null
          print?: string | null
          search_text?: string | null
          set_name?: string | null
          source?: string | null
          title?: string | null
          transaction_type?: string | null
          verified_at?: string | null
        }
        Relationships: [
          {
            foreignKeyName: "verified_sales_auction_id_fkey"
            columns: ["auction_id"]
            isOneToOne: false
            referencedRelation: "auctions"
            referencedColumns: ["id"]
          },
          {
            foreignKeyName: "verified_sales_auction_id_fkey"
            columns: ["auction_id"]
            isOneToOne: false
            referencedRelation: "running_auctions"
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
            referencedRelation: "listing_price_limits"
            referencedColumns: ["listing_id"]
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
            foreignKeyName: "verified_sales_listing_id_fkey"
            columns: ["listing_id"]
            isOneToOne: false
            referencedRelation: "sold_archive"
            referencedColumns: ["id"]
          },
        ]
      }
    }
    Functions: {
      add_seller_strike: {
        Args: {
          _id?: string
          _listing_id?: string
          _notes?: string
          _reason: string
          _seller_id: string
          _severity: string
        }
        Returns: number
      }
      answer_offer: {
        Args: { _offer_id: string; _status: string }
        Returns: undefined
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
      can_create_events: { Args: Record<PropertyKey, never>; Returns: boolean }
      card_listing_figures: {
        Args: {
          _card_id: string
          _game: string
          _language: string
          _print: string
        }
        Returns: {
          average: number
          count: number
          highest: number
          lowest: number
        }[]
      }
      close_overdue_breaks: {
        Args: Record<PropertyKey, never>
        Returns: undefined
      }
      count_card_watchers: { Args: { _card_id: string }; Returns: number }
      count_scrydex_requests: {
        Args: { _day: string; _pass: string; _requests: number }
        Returns: undefined
      }
      count_waiting: { Args: { _queue: string }; Returns: number }
      counter_offer: {
        Args: { _amount: number; _offer_id: string }
        Returns: string
      }
      delete_email: {
        Args: { message_id: number; queue_name: string }
        Returns: undefined
      }
      delete_pregrade_scan: { Args: { scan_id: string }; Returns: undefined }
      end_pregrade_call: { Args: { call_id: string }; Returns: undefined }
      enqueue_email: {
        Args: { payload: Json; queue_name: string }
        Returns: number
      }
      escalate_report: {
        Args: { _priority: string; _report_id: string }
        Returns: undefined
      }
      find_card: {
        Args: {
          _card_number?: string
          _game?: string
          _language?: string
          _set_name?: string
          _title?: string
        }
        Returns: string
      }
      find_listed_card: {
        Args: { _slug: string }
        Returns: {
          card_id: string
          game: string
          title: string
        }[]
      }
      get_admin_analytics: { Args: Record<PropertyKey, never>; Returns: Json }
      get_admin_stats: {
        Args: Record<PropertyKey, never>
        Returns: {
          flagged: number
          listings: number
          open_reports: number
          pending: number
          sold: number
          users: number
        }[]
      }
      get_seller_follower_count: {
        Args: { _seller_id: string }
        Returns: number
      }
      get_user_deal_counts: {
        Args: { _user_id: string }
        Returns: {
          purchases_count: number
          sales_count: number
        }[]
      }
      get_user_trust_indicators: {
        Args: { _peer_id?: string; _user_id: string }
        Returns: string[]
      }
      gundam_tiles: {
        Args: { _codes: string[] }
        Returns: {
          card_code: string
          card_name_jp: string | null
          id: string
          is_parallel: boolean
          is_reprint: boolean
          last_synced_at: string | null
          price_jpy: number | null
          rarity_normalized: string | null
          rarity_section: string
          raw_payload: Json | null
          search_text: string
          set_code: string | null
          source_url: string
          stock_text: string | null
          sync_status: string | null
          yuyutei_image_url: string | null
          yuyutei_product_url: string | null
          yuyutei_tile_fingerprint: string | null
          yuyutei_variant_index: number
        }[]
        SetofOptions: {
          from: "*"
          to: "gundam_yuyutei_prices"
          isOneToOne: false
          isSetofReturn: true
        }
      }
      identify_card: {
        Args: { _facts: Json }
        Returns: {
          card_id: string
          print: string
        }[]
      }
      increment_listing_views: {
        Args: { _listing_id: string }
        Returns: undefined
      }
      is_admin: { Args: Record<PropertyKey, never>; Returns: boolean }
      list_conversations: {
        Args: Record<PropertyKey, never>
        Returns: {
          last_at: string
          last_body: string
          last_image: string
          listing_id: string
          listing_title: string
          peer_avatar: string
          peer_id: string
          peer_name: string
          unread: number
        }[]
      }
      list_thread: {
        Args: { _peer_id: string }
        Returns: {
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
        }[]
        SetofOptions: {
          from: "*"
          to: "messages"
          isOneToOne: false
          isSetofReturn: true
        }
      }
      log_admin_action: {
        Args: {
          _action: string
          _notes?: string
          _target_id: string
          _target_type: string
        }
        Returns: undefined
      }
      make_first_super_admin: {
        Args: { account_email: string }
        Returns: undefined
      }
      make_offer: {
        Args: { _amount: number; _listing_id: string; _message?: string }
        Returns: string
      }
      move_to_dlq: {
        Args: {
          dlq_name: string
          message_id: number
          payload: Json
          source_queue: string
        }
        Returns: undefined
      }
      one_piece_cards_and_tiles: { Args: { _codes: string[] }; Returns: Json }
      one_piece_histories: { Args: { _codes: string[] }; Returns: Json }
      one_piece_liquidity: {
        Args: { _codes: string[]; _sold_since: string }
        Returns: Json
      }
      one_piece_price_points: {
        Args: { _codes: string[] }
        Returns: {
          captured_at: string
          card_code: string
          card_id: string | null
          id: number
          is_change: boolean
          price_yen: number
          rarity_section: string
          source_url: string | null
          variant_index: number
        }[]
        SetofOptions: {
          from: "*"
          to: "op_yuyutei_price_history"
          isOneToOne: false
          isSetofReturn: true
        }
      }
      one_piece_tiles: {
        Args: { _codes: string[] }
        Returns: {
          card_id: string
          card_name_jp: string | null
          id: string
          is_reprint: boolean
          last_synced_at: string | null
          price_jpy: number | null
          rarity_section: string
          raw_payload: Json | null
          set_code: string | null
          source_url: string
          stock_text: string | null
          sync_status: string | null
          yuyutei_image_url: string | null
          yuyutei_product_url: string | null
          yuyutei_tile_fingerprint: string | null
          yuyutei_variant_index: number
        }[]
        SetofOptions: {
          from: "*"
          to: "op_yuyutei_prices"
          isOneToOne: false
          isSetofReturn: true
        }
      }
      publish_grading_upside_run: {
        Args: {
          eligible: number
          exclusion: Json
          results: Json
          run: string
          scanned: number
        }
        Returns: undefined
      }
      read_email_batch: {
        Args: { batch_size: number; queue_name: string; vt: number }
        Returns: {
          enqueued_at: string
          message: Json
          msg_id: number
          read_ct: number
        }[]
      }
      record_alert_verdicts: { Args: { _verdicts: Json }; Returns: number }
      record_scrydex_event: {
        Args: {
          _event_id?: string
          _event_name: string
          _expansion_ids: string[]
          _payload: Json
        }
        Returns: undefined
      }
      refine_pregrade_centering: {
        Args: { guides: Json; scan_id: string; side: string }
        Returns: Json
      }
      reidentify_cards: {
        Args: { _after?: string; _game: string; _table: string }
        Returns: string
      }
      replace_price_alerts: {
        Args: {
          _alerts: Json
          _card_code: string
          _rarity_section: string
          _variant_index: number
          _watch_id?: string
        }
        Returns: undefined
      }
      report_missing_cards: { Args: { codes: string[] }; Returns: string[] }
      require_not_banned: {
        Args: Record<PropertyKey, never>
        Returns: undefined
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
      review_pregrade_scan: {
        Args: { scan_id: string; status?: string }
        Returns: undefined
      }
      save_listing: {
        Args: { _changes: Json; _id: string; _photos: Json; _removed: string[] }
        Returns: {
          edit_history: Json
          status: string
        }[]
      }
      search_gundam_tiles: {
        Args: { _texts: string[] }
        Returns: {
          card_code: string
          card_name_jp: string | null
          id: string
          is_parallel: boolean
          is_reprint: boolean
          last_synced_at: string | null
          price_jpy: number | null
          rarity_normalized: string | null
          rarity_section: string
          raw_payload: Json | null
          search_text: string
          set_code: string | null
          source_url: string
          stock_text: string | null
          sync_status: string | null
          yuyutei_image_url: string | null
          yuyutei_product_url: string | null
          yuyutei_tile_fingerprint: string | null
          yuyutei_variant_index: number
        }[]
        SetofOptions: {
          from: "*"
          to: "gundam_yuyutei_prices"
          isOneToOne: false
          isSetofReturn: true
        }
      }
      search_lorcana_cards: {
        Args: { _text: string }
        Returns: {
          abilities: Json | null
          artists: Json | null
          cost: string | null
          expansion: NonNullable<Json>
          expansion_code: string | null
          expansion_id: string | null
          expansion_name: string | null
          expansion_sort_order: number | null
          flavor_text: string | null
          images: Json | null
          ink_types: Json | null
          inkwell: boolean | null
          keywords: Json | null
          language: string | null
          language_code: string | null
          last_synced_at: string | null
          legalities: Json | null
          lore_value: string | null
          name: string | null
          number: string | null
          rarity: string | null
          raw_payload: Json | null
          rules: Json | null
          scrydex_id: string
          search_text: string
          source: string | null
          strength: string | null
          subtypes: Json | null
          supertype: string | null
          variants: Json | null
          version: string | null
          willpower: string | null
        }[]
        SetofOptions: {
          from: "*"
          to: "lorcana_scrydex_cards"
          isOneToOne: false
          isSetofReturn: true
        }
      }
      search_one_piece_cards: {
        Args: { _only_priced?: boolean; _text: string }
        Returns: {
          approved: boolean
          code: string
          color: string | null
          cost: number | null
          counter: number | null
          created_by: string | null
          effect: string | null
          holvane_image_url: string | null
          image_sync_error: string | null
          image_sync_status: string | null
          image_synced_at: string | null
          image_url: string | null
          keywords: string[]
          name: string
          power: number | null
          rarity: string | null
          search_text: string
          set_code: string | null
          source: string
          traits: string[]
          trigger_text: string | null
          type: string | null
          updated_at: string
        }[]
        SetofOptions: {
          from: "*"
          to: "dozad_cards"
          isOneToOne: false
          isSetofReturn: true
        }
      }
      search_pokemon_cards: {
        Args: { _language?: string; _number?: string; _text: string }
        Returns: {
          abilities: NonNullable<Json>
          artist: string | null
          attacks: NonNullable<Json>
          card_id: string
          converted_retreat_cost: number | null
          evolves_from: string | null
          evolves_to: NonNullable<Json>
          flavor_text: string | null
          game: string
          holvane_image_url: string | null
          hp: number | null
          image_large_url: string | null
          image_small_url: string | null
          image_sync_error: string | null
          image_sync_status: string | null
          image_synced_at: string | null
          language: string
          legalities: NonNullable<Json>
          name: string
          national_pokedex_numbers: NonNullable<Json>
          normalized_search_text: string | null
          number: string | null
          printed_total: number | null
          rarity: string | null
          regulation_mark: string | null
          resistances: NonNullable<Json>
          retreat_cost: NonNullable<Json>
          rules: NonNullable<Json>
          search_aliases: string[]
          search_text: string
          set_id: string
          set_name: string | null
          set_series: string | null
          source: string
          source_card_id: string | null
          source_set_id: string | null
          source_updated_at: string | null
          subtypes: NonNullable<Json>
          supertype: string | null
          types: NonNullable<Json>
          weaknesses: NonNullable<Json>
        }[]
        SetofOptions: {
          from: "*"
          to: "pokemon_cards"
          isOneToOne: false
          isSetofReturn: true
        }
      }
      search_pokemon_printings: {
        Args: { _number?: string; _text: string }
        Returns: {
          abilities: Json | null
          ancient_trait: Json | null
          artist: string | null
          attacks: Json | null
          converted_retreat_cost: number | null
          evolves_from: Json | null
          expansion: NonNullable<Json>
          expansion_id: string | null
          expansion_name: string | null
          expansion_series: string | null
          expansion_sort_order: number | null
          flavor_text: string | null
          holvane_card_id: string | null
          hp: string | null
          images: Json | null
          language: string | null
          language_code: string | null
          last_synced_at: string | null
          level: string | null
          match_confidence: string | null
          name: string | null
          national_pokedex_numbers: Json | null
          number: string | null
          printed_number: string | null
          rarity: string | null
          rarity_code: string | null
          raw_payload: Json | null
          regulation_mark: string | null
          resistances: Json | null
          retreat_cost: Json | null
          rules: Json | null
          scrydex_id: string
          search_text: string
          subtypes: Json | null
          supertype: string | null
          types: Json | null
          variants: Json | null
          weaknesses: Json | null
        }[]
        SetofOptions: {
          from: "*"
          to: "pokemon_scrydex_cards"
          isOneToOne: false
          isSetofReturn: true
        }
      }
      search_riftbound_cards: {
        Args: { _text: string }
        Returns: {
          artist: string | null
          domain: Json | null
          expansion: NonNullable<Json>
          expansion_code: string | null
          expansion_id: string | null
          expansion_name: string | null
          expansion_sort_order: number | null
          id: string
          images: Json | null
          language: string | null
          language_code: string | null
          last_synced_at: string | null
          name: string | null
          number: string | null
          printed_number: string | null
          rarity: string | null
          raw_payload: Json | null
          rules: Json | null
          scrydex_id: string
          search_text: string
          type: string | null
          variants: Json | null
        }[]
        SetofOptions: {
          from: "*"
          to: "riftbound_scrydex_cards"
          isOneToOne: false
          isSetofReturn: true
        }
      }
      set_user_role: {
        Args: { _new_role: string; _notes?: string; _target_user_id: string }
        Returns: undefined
      }
      settle_ended_auctions: {
        Args: Record<PropertyKey, never>
        Returns: undefined
      }
      start_auction: {
        Args: { _auction: Json; _photos: Json }
        Returns: undefined
      }
      start_pregrade_call: { Args: { is_scan: boolean }; Returns: string }
      submit_listing: {
        Args: { _listing: Json; _photos: Json }
        Returns: undefined
      }
      unreserve_listing: { Args: { _id: string }; Returns: undefined }
      update_deal_state: {
        Args: { _action: string; _deal_id: string; _payload?: Json }
        Returns: undefined
      }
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
